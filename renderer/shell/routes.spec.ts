import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { expect, it } from 'vitest';
import { setUpPage } from '../testing/page-testing';
import { routes } from './routes';

it.each([
  ['/commands/copy', '/commands/index'],
  ['/map_module/maps/copy', '/map_module/maps/index'],
  ['/commands/copy/3,7', '/commands/copy/3,7'],
])('%s leads to %s', async (address, target) => {
  setUpPage();
  const router = TestBed.inject(Router);
  const screens = routes.filter(({ path }) => path !== undefined);
  router.resetConfig(
    screens.map(({ path, redirectTo }) => ({ path, ...(redirectTo ? { redirectTo } : { children: [] }) })),
  );
  await router.navigateByUrl(address);
  expect(router.url).toBe(target);
});
