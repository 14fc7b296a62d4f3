import { expect, it } from 'vitest';
import { verdictOf } from './verdict.component';

it.each([
  ['warning', 'warning'],
  [true, 'success'],
  [1, 'success'],
  ['1', 'success'],
  [false, 'danger'],
  // Taken for a word, these would have passed
  [0, 'danger'],
  ['0', 'danger'],
])('an agreement is judged by %j as %s', (said, verdict) => {
  expect(verdictOf(said)).toBe(verdict);
});
