import { Component, inject, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { form, FormField } from '@angular/forms/signals';
import { constant, constantFrom } from 'fast-check';
import { map } from 'rxjs';
import { expect, it } from 'vitest';
import { optionSource, SelectComponent } from '..';
import { answers, happening, SlowServer, tryOrders } from '../../../testing/orders';
import { setUpPage } from '../../../testing/page-testing';
import { ServerRequests } from '../../requests';

interface Container {
  key: number;
  value: string;
}

@Component({
  imports: [FormField, SelectComponent],
  template: `<vtx-select [options]="containers" [formField]="fields.container" />`,
})
class GroupForm {
  private readonly requests = inject(ServerRequests);
  readonly record = signal({ container: 0 });
  readonly fields = form(this.record);
  readonly containers = optionSource({
    keepsOwn: true,
    load: () =>
      this.requests.read<{ containers: Container[] }>('/containers.json').pipe(map((answer) => answer.containers)),
    selected: () => this.record().container,
  });
}

interface Desk {
  server: SlowServer;
  fixture: ComponentFixture<GroupForm>;
  /** Where the group was stored, or has been put since. */
  container: number;
}

const put = (desk: Desk, container: number): void => {
  desk.container = container;
  desk.fixture.componentInstance.record.set({ container });
};
const rest = async ({ fixture }: Desk): Promise<void> => {
  await fixture.whenStable();
  await new Promise((done) => setTimeout(done));
};

it('leaves a group in its container, on offer or not, until the user chooses another one', async () => {
  const { http } = setUpPage();
  const offered = { containers: [1, 2].map((key) => ({ key, value: `/root/${key}` })) };
  await tryOrders<Desk>({
    open: () => {
      const fixture = TestBed.createComponent(GroupForm);
      fixture.autoDetectChanges();
      return { server: new SlowServer(http, () => offered), fixture, container: 0 };
    },
    happenings: [
      ...answers<Desk>(),
      happening('the group comes, in', constantFrom(1, 7), put, ({ container }) => container === 0),
      happening(
        'the user chooses',
        constantFrom(1, 2, 7),
        put,
        ({ container, fixture }, chosen) =>
          container !== 0 && fixture.componentInstance.containers.options().some(({ key }) => key === chosen),
      ),
      happening('asks again', constant(''), ({ fixture }) => fixture.componentInstance.containers.load()),
      happening('time passes', constant(''), rest),
    ],
    finish: async (desk) => {
      desk.server.answerAll();
      await rest(desk);
      await rest(desk);
      expect(desk.fixture.componentInstance.record().container).toBe(desk.container);
    },
    clear: ({ server, fixture }) => {
      server.answerAll();
      fixture.destroy();
    },
  });
});
