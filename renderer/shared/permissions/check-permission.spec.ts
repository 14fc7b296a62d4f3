import { expect, it } from 'vitest';
import { isPermitted, rightToPage } from './check-permission';

const tree = { hosts: { index: 'index' }, mapmodule: { maps: { index: 'index' } } };

it.each([
  ['/hosts/index', true],
  ['/map_module/maps/index', true],
  ['/map_module/maps/index/21', true],
  ['/map_module/maps/edit', false],
  ['/', false],
])('the page at %s may be opened: %s', (address, may) => {
  expect(isPermitted(rightToPage(address), tree)).toBe(may);
});
