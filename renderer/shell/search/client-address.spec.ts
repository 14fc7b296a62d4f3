import type { Routes } from '@angular/router';
import { expect, it } from 'vitest';
import { sharedAddress } from '../../shared/bookmarks/filter-text';
import { mapAddress } from '../../maps/map-view/rotation';
import { clientAddress } from './client-address';

const routes: Routes = [
  { path: '', pathMatch: 'full' },
  { matcher: mapAddress },
  ...['services/index', 'hosts/index', 'hosts/browser/:idOrUuid', '**'].map((path) => ({ path })),
];

it.each([
  sharedAddress('/services/index?reset=true', { name: 'Ping ü' }),
  '/hosts/browser/7',
  '/map_module/mapeditors/view/1/true/1,2/90',
])('a screen of this client: %s', (address) => {
  expect(clientAddress(` ${address}\n`, routes)).toBe(address);
});

it.each([
  '',
  '/',
  'web01',
  'hosts/index',
  '/hosts',
  '/hosts/nowhere',
  '/hosts/index and more',
  '//elsewhere.test/hosts/index',
  '/hosts/../hosts/index',
  'https://elsewhere.test/hosts/index',
  'javascript:/hosts/index',
])('none: %j', (text) => {
  expect(clientAddress(text, routes)).toBeUndefined();
});
