import { detailFields, freshDetails, missingDetails, toggled, withTags } from './edit-details';

const field = (name: string) => detailFields.find((candidate) => candidate.name === name)!;

it('forgets what was entered when a field is locked again', () => {
  const untouched = freshDetails();
  for (const each of detailFields) {
    expect(toggled(toggled(untouched, each), each)).toEqual(untouched);
  }
  const chosen = { ...toggled(untouched, field('contacts')), keepContacts: true };
  chosen.Host.contacts = { _ids: [3] };
  expect(toggled(chosen, field('contacts'))).toEqual(untouched);
});

it('sends a priority and empty tags once they are unlocked', () => {
  expect(toggled(freshDetails(), field('priority'))).toMatchObject({ editPriority: true, Host: { priority: 1 } });
  expect(withTags(toggled(freshDetails(), field('tags'))).Host.tags).toBe('');
  expect(withTags(freshDetails()).Host.tags).toBeNull();
});

it('wants a value for each unlocked setting that no host can do without', () => {
  const open = ['description', 'satellite_id', 'check_interval', 'contacts'].reduce(
    (record, name) => toggled(record, field(name)),
    freshDetails(),
  );
  expect(missingDetails(open, 'Empty')).toEqual({
    satellite_id: { _empty: 'Empty' },
    check_interval: { _empty: 'Empty' },
  });
  expect(missingDetails({ ...open, Host: { ...open.Host, satellite_id: 0, check_interval: 60 } }, 'Empty')).toBeNull();
});
