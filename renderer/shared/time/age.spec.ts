import { expect, it } from 'vitest';
import { ageInWords, ageOf, orderOf } from './age';

const now = new Date(2026, 6, 5, 18, 0, 0);
const hour = 3600;

it.each([
  // As the server's own clock tells, told to be 5 July
  ['05.07.2026 17:00:00', '05.07.2026 12:00', hour],
  ['17:00:00 - 04.07.2026', '12:00:00 - 05.07.2026', 25 * hour],
  ['07/04/2026 05:00 PM', '07/05/2026 12:00 PM', 25 * hour],
  ['04/07/2026 17:00', '05/07/2026 12:00', 25 * hour],
  ['2026-07-05 19:00:00', '2026-07-05 12:00:00', -hour],
  ['Jul 5, 2026 5:00 PM', '', hour],
  // The 7th of July says nothing about the order, and 4/7 can be either
  ['04/07/2026 17:00', '07/07/2026 12:00', undefined],
  ['25/06/2026 18:00', '07/07/2026 12:00', 240 * hour],
  ['n/a', '05.07.2026', undefined],
  ['', '', undefined],
])('reads "%s" beside the server’s own "%s"', (text, sample, age) => {
  const isSeventh = sample.startsWith('07/07');
  const order = orderOf(sample, new Date(2026, 6, isSeventh ? 7 : 5, 12));
  expect(ageOf(text, now, order)).toBe(age);
});

it.each([
  [30, 'now'],
  [-90, 'in 1 minute'],
  [47 * hour, '1 day ago'],
  [-3 * hour, 'in 3 hours'],
  [800 * 24 * hour, '2 years ago'],
])('%i seconds: %s', (seconds, words) => {
  expect(ageInWords(seconds, 'en-US')).toBe(words);
});
