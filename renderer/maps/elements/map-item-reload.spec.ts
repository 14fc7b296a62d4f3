import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { of, throwError } from 'rxjs';
import { setUpPage } from '../../testing/page-testing';
import { MapItemBaseService } from '../map-states.service';
import { MapeditorsService } from '../mapeditors.service';
import type { AskedState, MapItemStatus } from '../maps.records';
import { MapItemReloadService } from './map-item-reload.service';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it('asks for all items together, at first and with each refresh, and says when it fails', async () => {
  setUpPage();
  const service = TestBed.inject(MapItemReloadService);
  const status = (name: string): MapItemStatus => ({ allowView: true, data: { icon: name } });
  const ask = vi.spyOn(TestBed.inject(MapeditorsService), 'saveMapitemMulti');
  const refuse = () => throwError(() => new Error('refused'));
  ask.mockImplementationOnce(refuse);
  ask.mockImplementation((items: readonly AskedState[]) =>
    of({ mapitems: Object.fromEntries(items.slice(0, 2).map(({ uuid }) => [uuid, status(uuid)])) }),
  );
  const shown: string[] = [];
  const register = (key: string): void =>
    service.registerNewItem(key, { object_id: 1, map_id: '4', type: 'host' }, ({ data }) => shown.push(data.icon!));
  service.setRefreshInterval(1000);
  ['one', 'two', 'left out'].forEach(register);
  await Promise.resolve();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(service.staleSince()).toBeDefined();
  vi.advanceTimersByTime(1000);
  expect(ask).toHaveBeenCalledTimes(2);
  expect(shown).toEqual(['one', 'two']);
  expect(service.staleSince()).toBeUndefined();

  const alone = vi.spyOn(TestBed.inject(MapItemBaseService), 'getMapItem').mockReturnValue(of(status('late')));
  register('late');
  await Promise.resolve();
  expect(alone).toHaveBeenCalledTimes(1);
  expect(shown.at(-1)).toBe('late');

  ask.mockImplementation(refuse);
  vi.advanceTimersByTime(1000);
  expect(service.staleSince()).toBeDefined();
  ['one', 'two', 'left out', 'late'].forEach((key) => service.unregisterItem(key));
  vi.advanceTimersByTime(5000);
  expect(ask).toHaveBeenCalledTimes(3);
  expect(service.staleSince()).toBeUndefined();
});
