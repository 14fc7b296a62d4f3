import { expect, it } from 'vitest';
import { patienceAfter } from './http-client';

it('waits half a minute for a quick server, longer for a slow one, and never for good', () => {
  expect([0.2, 30, 60, 120].map((seconds) => patienceAfter(seconds * 1000) / 1000)).toEqual([30, 60, 120, 120]);
});
