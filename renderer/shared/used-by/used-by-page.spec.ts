import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { LateSaves } from '../requests';
import { UsedByPageComponent } from './used-by-page.component';

it('no longer names what was deleted while it was asked for', async () => {
  let hosts = [{ id: 1, name: 'web01' }];
  const screen = await openScreen(UsedByPageComponent, {
    inputs: {
      one: 'Contact',
      many: 'Contacts',
      unused: 'Nothing uses it',
      listUrl: '/contacts/index',
      sections: [{ key: 'Hosts', label: 'Hosts', icon: '' }],
      usedBy: () => of({ name: 'Ada', objects: { Hosts: hosts }, total: hosts.length }),
    },
  });
  expect(screen.text()).toContain('web01');
  hosts = [];
  TestBed.inject(LateSaves).tell();
  await screen.settle();
  expect(screen.text()).toContain('Nothing uses it');
});
