import { expect, it } from 'vitest';
import { EventcorrelationOperators } from '../eventcorrelations.records';
import { getOperatorString, getParsedOperator, operators } from './operators';

const { AND, MIN, OR } = EventcorrelationOperators;

it('reads an operator however it is written, and writes it so that it reads the same', () => {
  for (const text of ['min3', 'MIN 3', ' min:3', 'min(3)', 'min_3']) {
    expect(getParsedOperator(text), text).toEqual({ operator: MIN, modifier: 3 });
  }
  for (const { key } of operators) {
    const modifier = key === MIN ? 4 : 0;
    expect(getParsedOperator(getOperatorString(key, modifier))).toEqual({ operator: key, modifier });
  }
  for (const text of [null, '', 'xor', '3']) expect(getParsedOperator(text).operator, String(text)).toBeNull();
});

it.each([
  ['MIN 3', MIN, 3, 'MIN 3'],
  ['MIN 3', MIN, 4, 'MIN 4'],
  ['And', AND, 7, 'And'],
  ['and', OR, 0, 'or'],
  ['min', MIN, 2, 'min2'],
  ['unheard-of', null, 0, 'unheard-of'],
])('changes %s only where it has to', (former, operator, modifier, text) => {
  expect(getOperatorString(operator, modifier, former)).toBe(text);
});
