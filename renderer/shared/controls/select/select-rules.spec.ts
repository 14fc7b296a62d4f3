import { asOptions, decorateLabels, listAfterOptions, singleAfterOptions, withGroup } from './select-rules';

describe('what new options mean for the bound value', () => {
  it.each([
    ['still an option', 7, [7, 8], 'kept', 7],
    ['no option any more', 7, [8], 'dropped', 0],
    ['written otherwise', 5, ['5'], 'kept', 5],
    ['a text that is still there', 'a', ['a'], 'kept', 'a'],
    ['nothing chosen: 0', 0, [1], 'ignored', 0],
    ['nothing chosen: "0"', '0', [1], 'ignored', '0'],
    ['nothing chosen: empty text', '', [1], 'ignored', ''],
    ['nothing chosen: null', null, [1], 'ignored', null],
  ])('one value, %s', (_case, bound, values, outcome, value) => {
    expect(singleAfterOptions(bound, values)).toEqual({ outcome, value });
  });

  it.each([
    ['in the order of the options, each once', [3, 1, 7], [1, 2, 3, 3], 'dropped', [1, 3]],
    ['written otherwise', ['1', 2], [1, '2'], 'kept', ['1', 2]],
    ['all still there', [3, 1], [1, 2, 3], 'kept', [1, 3]],
    ['an empty list is reported', [], [1], 'kept', []],
    ['no list', null, [1], 'ignored', null],
  ])('several values, %s', (_case, bound, values, outcome, value) => {
    expect(listAfterOptions(bound, values)).toEqual({ outcome, value });
  });
});

it('shows what is chosen as the options write it', () => {
  const options = new Set([1, 2, 'a']);
  const list = [2, 9];
  expect([asOptions('1', options), asOptions(['2', 'a', 9], options)]).toEqual([1, [2, 'a', 9]]);
  expect(asOptions(list, options)).toBe(list);
});

it('adds prefix and suffix once, to names only', () => {
  const records = [{ key: 1, value: 'Root' }, { key: 2, value: '' }, { value: 5 }];
  decorateLabels(records, '/', ' 🔐');
  decorateLabels(records, '/', ' 🔐');
  expect(records).toEqual([{ key: 1, value: '/Root 🔐' }, { key: 2, value: '' }, { value: 5 }]);
});

it("adds a group's free entries behind the chosen ones", () => {
  const group = { label: 'A', items: [{ value: 1 }, { value: 2, disabled: true }, { value: 3 }] };
  expect(withGroup([3, 9], group, 'value')).toEqual([3, 9, 1]);
  expect(withGroup(null, group, 'value')).toEqual([1, 3]);
});
