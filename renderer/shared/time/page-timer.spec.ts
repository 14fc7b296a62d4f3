import { TestBed } from '@angular/core/testing';
import { DestroyRef } from '@angular/core';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { PageTimer } from './page-timer';

let hidden = false;
const hide = (value: boolean): void => {
  hidden = value;
  document.dispatchEvent(new Event('visibilitychange'));
};

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(document, 'hidden', 'get').mockImplementation(() => hidden);
});
afterEach(() => void (hidden = false));

it('ticks while its window is shown, leaves out ticks of a busy owner, and ends with it', () => {
  const tick = vi.fn();
  let busy = false;
  const timer = new PageTimer({ tick, busy: () => busy, destroyRef: TestBed.inject(DestroyRef) });
  timer.every(1000);
  vi.advanceTimersByTime(2500);
  expect(tick).toHaveBeenCalledTimes(2);
  busy = true;
  vi.advanceTimersByTime(1000);
  expect(tick).toHaveBeenCalledTimes(2);
  busy = false;

  hide(true);
  vi.advanceTimersByTime(60_000);
  expect(tick).toHaveBeenCalledTimes(2);
  hide(false);
  vi.advanceTimersByTime(0);
  expect(tick, 'a missed tick is made up for at once').toHaveBeenCalledTimes(3);
  vi.advanceTimersByTime(999);
  expect(tick).toHaveBeenCalledTimes(3);

  timer.every(0);
  vi.advanceTimersByTime(5000);
  expect(tick).toHaveBeenCalledTimes(3);
  timer.every(1000);
  TestBed.resetTestingModule();
  vi.advanceTimersByTime(5000);
  expect(tick).toHaveBeenCalledTimes(3);
});
