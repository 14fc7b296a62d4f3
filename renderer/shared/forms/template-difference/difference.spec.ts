import { differsFromTemplate, templateText } from './difference';

it.each<[unknown, unknown, boolean]>([
  [60, '60', false],
  [60, 61, true],
  [0, '', false],
  [null, 0, true],
  [undefined, 0, true],
  [undefined, null, true],
  [null, null, false],
  [1, true, false],
  ['1', true, false],
  ['1', '1.0', true],
  [[3, 1], [1, 3], false],
  [[1], [1, 3], true],
  [[1, 1, 2], [1, 2], true],
  [['1'], [1], true],
  [[], [], false],
  [null, [], true],
  [null, {}, true],
  [{ a: 1 }, { a: 2 }, false],
  [{ a: 1 }, { b: 1 }, true],
  [{ a: 1 }, { a: 1, b: 1 }, true],
])('the value %j against the template value %j: overridden %s', (value, template, differs) => {
  expect(differsFromTemplate(value, template, false)).toBe(differs);
});

it('keeps the last result without a template value, and shows what a click restores', () => {
  expect(differsFromTemplate(5, undefined, true)).toBe(true);
  expect([null, '', 0, [1, 3]].map(templateText)).toEqual(['', '<empty>', '0', '[1,3]']);
});
