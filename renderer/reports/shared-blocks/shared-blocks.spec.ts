import { describe, expect, it } from 'vitest';
import { dayOf, reportErrorTexts, reportPicture, toDayInput, toWireDay } from '.';

describe('a calendar day', () => {
  it.each([
    ['2026-03-05', '05.03.2026', '2026-03-05'],
    // As a moment this is still the 4th in America
    ['2026-03-05T00:00:00+00:00', '05.03.2026', '2026-03-05'],
    ['05.03.2026', '', '2026-03-05'],
    ['', '', ''],
    [null, '', ''],
    ['soon', '', ''],
  ])('%s stays the same day', (stored, wire, input) => {
    expect([toWireDay(stored), toDayInput(stored)]).toEqual([wire, input]);
  });

  it('is the one that the clock on the desk shows', () => {
    expect(dayOf(new Date(2026, 2, 5, 23, 59))).toBe('2026-03-05');
  });
});

describe('the logo of a report', () => {
  it.each([
    ['https://cdn.test/logo.png', 'https://cdn.test/logo.png'],
    ['/img/logo.png', 'https://monitoring.test/img/logo.png'],
    ['data:image/png;base64,AAAA', 'data:image/png;base64,AAAA'],
    ['data:text/html,<script>', ''],
    ['javascript:alert(1)', ''],
    ['file:///etc/passwd', ''],
    ['', ''],
    [null, ''],
  ])('%s', (address, shown) => {
    expect(reportPicture(address, 'https://monitoring.test')).toBe(shown);
  });
});

it.each([
  ['No data', ['No data']],
  [
    { error: true, message: 'No data for', objects: { 7: { id: 7, name: 'web01' }, 9: 'db01' } },
    ['No data for', 'web01', 'db01'],
  ],
  [{ error: 'Failed', message: 'Failed', objects: [] }, ['Failed']],
  [undefined, []],
])('reads what a report error says: %j', (error, texts) => {
  expect(reportErrorTexts(error)).toEqual(texts);
});
