import { expect, it } from 'vitest';
import { reportErrorTexts } from './report-result';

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
