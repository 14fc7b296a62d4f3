import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { whenPageReturns } from './page-returns';

beforeEach(() => void vi.useFakeTimers());

it('tells when the window was hidden for a while, the computer slept, or the network is back', () => {
  const run = vi.fn();
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
  const hideFor = (milliseconds: number): void => {
    for (const value of [true, false]) {
      hidden.mockReturnValue(value);
      document.dispatchEvent(new Event('visibilitychange'));
      if (value) vi.advanceTimersByTime(milliseconds);
    }
  };
  whenPageReturns(run, TestBed.inject(DestroyRef));
  vi.advanceTimersByTime(300_000);
  hideFor(50_000);
  expect(run, 'an open page, or one that was hidden for a moment').not.toHaveBeenCalled();

  hideFor(60_000);
  expect(run).toHaveBeenCalledTimes(1);
  // The clock goes on while nothing runs
  vi.setSystemTime(Date.now() + 3_600_000);
  vi.advanceTimersByTime(5_000);
  expect(run).toHaveBeenCalledTimes(2);
  window.dispatchEvent(new Event('online'));
  expect(run).toHaveBeenCalledTimes(3);

  TestBed.resetTestingModule();
  hideFor(60_000);
  expect(run).toHaveBeenCalledTimes(3);
});
