import { expect, it } from 'vitest';
import { initialsOf } from './initials';

it.each([
  ['Ada Lovelace (AL2)', 'AL2'],
  ['Ada Lovelace', 'AL'],
  ['ada lovelace', 'al'],
  ['Anna Maria Weber', 'AMW'],
  ['Jean-Luc Picard', 'JLP'],
  [' Lovelace', 'Lo'],
  ['Ärzte Überall', 'ÄÜ'],
  ['Ada ada@example.com', 'Ad'],
  [' ', ''],
])('the initials of "%s" are "%s"', (name, initials) => {
  expect(initialsOf(name)).toBe(initials);
});
