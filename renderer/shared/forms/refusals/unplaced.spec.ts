import { unplaced } from './unplaced';

it('tells what the server refused beside the fields that are shown', () => {
  const empty = 'This field cannot be left empty';
  const errors = { name: { _empty: empty }, uuid: { _empty: empty, taken: 'In use' }, hint: 'No licence', tags: {} };
  expect(unplaced(errors, [empty])).toEqual([
    { path: 'uuid', message: empty },
    { path: 'uuid', message: 'In use' },
    { path: 'hint', message: 'No licence' },
  ]);
  expect(unplaced(null, [])).toEqual([]);
});
