import { expect, it } from 'vitest';
import { isPermitted, rightToPage } from './check-permission';

it('finds the right to a page under the names that the server gives modules and controllers', () => {
  const tree = { slamodule: { slasettings: { index: 'index' } }, hosts: { index: 'index' } };
  const pages = ['/sla_module/sla_settings/index', '/hosts/index', '/sla_module/slas/index'];
  expect(pages.map((page) => isPermitted(rightToPage(page), tree))).toEqual([true, true, false]);
});
