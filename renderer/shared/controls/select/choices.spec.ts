import { decorateLabels, leftByOptions } from './choices';

it.each([
  ['still an option', 7, [7, 8], 7],
  ['no option any more', 7, [8], 0],
  ['written otherwise', 5, ['5'], 5],
  ['a text that is still there', 'a', ['a'], 'a'],
  ['nothing chosen: 0', 0, [1], undefined],
  ['nothing chosen: "0"', '0', [1], undefined],
  ['nothing chosen: empty text', '', [1], undefined],
  ['nothing chosen: null', null, [1], undefined],
  ['several, in the order of the options, each once', [3, 1, 7], [1, 2, 3, 3], [1, 3]],
  ['several, written otherwise', ['1', 2], [1, '2'], ['1', 2]],
  ['an empty list is reported', [], [1], []],
])('what new options leave of a choice: %s', (_case, chosen, values, left) => {
  expect(leftByOptions(chosen, values)).toEqual(left);
});

it('adds prefix and suffix once, to names only', () => {
  const records = [{ key: 1, value: 'Root' }, { key: 2, value: '' }, { value: 5 }];
  decorateLabels(records, '/', ' 🔐');
  decorateLabels(records, '/', ' 🔐');
  expect(records).toEqual([{ key: 1, value: '/Root 🔐' }, { key: 2, value: '' }, { value: 5 }]);
});
