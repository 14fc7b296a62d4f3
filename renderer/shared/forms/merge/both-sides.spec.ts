import { assert, constantFrom, oneof, property, record, shuffledSubarray, subarray, tuple } from 'fast-check';
import { expect, it } from 'vitest';
import { runs } from '../../../testing/orders';
import { entriesSince, withEntries } from '../drafts/entries-since';
import { mergedRecord } from './merged';

const ids = [1, 2, 3, 4];
const people = [1, 2, 3, 4, 5];
const before = {
  name: 'old',
  place: { town: 'old', street: 'old' },
  call: { command: 'old', value: 'old' },
  people: [1, 2, 3],
  /** Those that are left, in their order. */
  rows: ids,
  texts: ids.map(() => 'old'),
  notes: ids.map(() => 'old'),
  added: [] as string[],
};
type Side = typeof before;

/** What one side makes of it; both can do the same. */
const sideOf = (who: string) => {
  const text = constantFrom('old', who, 'same');
  const texts = tuple(text, text, text, text);
  return record<Side>({
    name: text,
    place: record({ town: text, street: text }),
    call: record({ command: text, value: text }),
    people: subarray(people),
    rows: oneof(subarray(ids), shuffledSubarray(ids)),
    texts,
    notes: texts,
    added: subarray([who, 'same']),
  });
};

interface Row {
  id?: number;
  name?: string;
  text?: string;
  note?: string;
}

const rowOf = ({ rows, texts, notes }: Side, id: number): Row | undefined =>
  rows.includes(id) ? { id, text: texts[id - 1], note: notes[id - 1] } : undefined;

/** Of new rows a name is there only once, and only the server gives them ids. */
const recordOf = (side: Side, isStored: boolean) => ({
  name: side.name,
  place: { ...side.place },
  calendar: null,
  ...side.call,
  people: { _ids: side.people },
  rows: [
    ...side.rows.map((id) => rowOf(side, id)!),
    ...side.added.map((name, place): Row =>
      isStored ? { id: 11 + place, name, note: 'theirs' } : { name, note: 'mine' },
    ),
  ],
});

function check(own: Side, theirs: Side): void {
  const records = [recordOf(before, true), recordOf(own, false), recordOf(theirs, true)] as const;
  const result = mergedRecord(...records, [['command', 'value']]);

  /** The rule, for whatever is one thing. */
  const last = <Thing>(thingOf: (side: Side) => Thing): Thing =>
    JSON.stringify(thingOf(own)) === JSON.stringify(thingOf(before)) ? thingOf(theirs) : thingOf(own);
  const isInBoth = (id: number): boolean => own.rows.includes(id) && theirs.rows.includes(id);
  const hasMoved = own.rows.some((id, place) => id < own.rows[place - 1]!);

  expect(result).toMatchObject({
    name: last(({ name }) => name),
    place: { town: last(({ place }) => place.town), street: last(({ place }) => place.street) },
    calendar: null,
    ...last(({ call }) => call),
  });
  expect([...result.people._ids].sort()).toEqual(people.filter((id) => last((side) => side.people.includes(id))));
  expect(ids.map((id) => result.rows.find((row) => row.id === id))).toEqual(
    ids.map((id) =>
      isInBoth(id)
        ? { id, text: last(({ texts }) => texts[id - 1]), note: last(({ notes }) => notes[id - 1]) }
        : last((side) => rowOf(side, id)),
    ),
  );
  const added = [...new Set([...own.added, ...theirs.added])].sort();
  expect(result.rows.flatMap(({ name, note }) => (name ? [[name, note]] : [])).sort()).toEqual(
    added.map((name) => [name, own.added.includes(name) ? 'mine' : 'theirs']),
  );
  expect(result.rows.map(({ id = 0 }) => id).filter(isInBoth)).toEqual((hasMoved ? own : theirs).rows.filter(isInBoth));

  // Who has left the form finds the same on the way back, but no key that others have stored for another command
  const [stored, mine, now] = records.map((version, place) => ({ ...version, key: place < 2 ? 'old' : 'theirs' }));
  const entries = entriesSince(stored!, mine!, ['key']);
  const isForeign = new Set([before, own, theirs].map(({ call }) => JSON.stringify(call))).size === 3;
  if (entries)
    expect(withEntries(now!, entries, [['command', 'value', 'key']])).toEqual({
      ...result,
      key: isForeign ? null : 'theirs',
    });
}

it('loses nothing that either side has done, unless both have changed the same: then the user’s counts', () =>
  assert(property(sideOf('mine'), sideOf('theirs'), check), runs));
