import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { expect, it } from 'vitest';
import { setUpPage } from '../../testing/page-testing';
import { PageComponent } from './page.component';

it.each([
  [['mapmodule.maps.index'], ['Home', 'Map Module', 'Maps', 'Create new map']],
  [[], ['Home', 'Map Module', 'Create new map']],
])('shows the way to a page, as far as the user may go it (%j)', async (permissions, steps) => {
  setUpPage({ permissions });
  const router = TestBed.inject(Router);
  router.resetConfig([{ path: '**', children: [] }]);
  await router.navigateByUrl('/map_module/maps/add');
  const page = TestBed.createComponent(PageComponent);
  page.componentRef.setInput('heading', 'Create new map');
  page.componentRef.setInput('section', 'Maps');
  page.componentRef.setInput('sectionUrl', '/map_module/maps/index');
  await page.whenStable();
  const shown = (page.nativeElement as HTMLElement).querySelectorAll('.breadcrumb-item');
  expect([...shown].map((step) => step.textContent.trim())).toEqual(steps);
});
