import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { of, throwError } from 'rxjs';
import { setUpPage } from '../../testing/page-testing';
import { MapeditorsService } from '../mapeditors.service';
import type { AskedState, MapItemStatus } from '../maps.records';
import { MapItemReloadService } from './map-item-reload.service';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it('refreshes all items with one request, and says when it fails', () => {
  setUpPage();
  const service = TestBed.inject(MapItemReloadService);
  const status = (name: string): MapItemStatus => ({ allowView: true, data: { icon: name } });
  const ask = vi.spyOn(TestBed.inject(MapeditorsService), 'saveMapitemMulti');
  ask.mockImplementation((items: readonly AskedState[]) =>
    of({ mapitems: Object.fromEntries(items.slice(0, 2).map(({ uuid }) => [uuid, status(uuid)])) }),
  );
  const shown: string[] = [];
  service.setRefreshInterval(1000);
  for (const key of ['one', 'two', 'left out']) {
    service.registerNewItem(key, { object_id: 1, map_id: '4', type: 'host' }, ({ data }) => shown.push(data.icon!));
  }
  vi.advanceTimersByTime(1000);
  expect(ask).toHaveBeenCalledTimes(1);
  expect(shown).toEqual(['one', 'two']);

  ask.mockReturnValue(throwError(() => new Error('refused')));
  vi.advanceTimersByTime(1000);
  expect(service.failed()).toBe(true);

  ['one', 'two', 'left out'].forEach((key) => service.unregisterItem(key));
  vi.advanceTimersByTime(5000);
  expect(ask).toHaveBeenCalledTimes(2);
  expect(service.failed()).toBe(false);
});
