import { changesOf, withChanges } from './changes';

it('keeps what the user has changed, and nothing that others change meanwhile', () => {
  const loaded = { id: 3, name: 'Day', container: { id: 9, name: 'Day', parent_id: 2 }, contacts: { _ids: [5, 6] } };
  const left = { ...loaded, container: { ...loaded.container, name: 'Night' }, contacts: { _ids: [5] } };
  const changes = changesOf(loaded, left)!;
  expect(changes).toEqual({ container: { name: 'Night' }, contacts: { _ids: [5] } });
  const now = { ...loaded, name: 'Renamed', container: { ...loaded.container, parent_id: 4 }, contacts: { _ids: [7] } };
  expect(withChanges(now, changes)).toEqual({
    id: 3,
    name: 'Renamed',
    container: { id: 9, name: 'Night', parent_id: 4 },
    contacts: { _ids: [5] },
  });
  expect(changesOf(loaded, structuredClone(loaded))).toBeUndefined();
});

it('keeps the changed entries of a map, also those that are gone', () => {
  const loaded = {
    options: new Map([
      [1, 'a'],
      [2, 'b'],
      [3, 'c'],
    ]),
  };
  const changes = changesOf(loaded, {
    options: new Map([
      [1, 'a'],
      [2, 'x'],
      [4, 'd'],
    ]),
  })!;
  const now = {
    options: new Map([
      [1, 'changed by others'],
      [2, 'b'],
      [3, 'c'],
    ]),
  };
  expect([...withChanges(now, changes).options]).toEqual([
    [1, 'changed by others'],
    [2, 'x'],
    [4, 'd'],
  ]);
  expect(changesOf(loaded, structuredClone(loaded))).toBeUndefined();
});
