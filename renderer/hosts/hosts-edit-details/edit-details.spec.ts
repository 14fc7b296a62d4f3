import { detailFields, freshDetails, toggled, withTags } from './edit-details';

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
