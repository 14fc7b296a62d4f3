import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { constant, constantFrom } from 'fast-check';
import { expect, it } from 'vitest';
import { SelectComponent } from '../../shared/controls';
import { answers, happening, SlowServer, tryOrders } from '../../testing/orders';
import { setUpPage } from '../../testing/page-testing';
import { replaceTemplate } from '../../testing/replace-template';
import { ServicegroupsExtendedComponent } from './servicegroups-extended.component';

interface Desk {
  server: SlowServer;
  fixture: ComponentFixture<ServicegroupsExtendedComponent>;
  screen: ServicegroupsExtendedComponent;
}

const groups = [1, 2, 3].map((key) => ({ key, value: `group ${key}` }));
const rest = async ({ fixture }: Desk): Promise<void> => {
  await fixture.whenStable();
  await new Promise((done) => setTimeout(done));
};
/** Commands go to all rows: they must be those of the group that is named above them. */
const look = ({ screen }: Desk): void => {
  const group = screen['group']();
  if (group) expect(group.Servicegroup.id).toBe(screen['groupId']());
};

it('never shows the services of another group than the chosen one', async () => {
  const template = `<vtx-select [options]="groups" [value]="groupId()" (valueChange)="choose($event)" />`;
  replaceTemplate(ServicegroupsExtendedComponent, template, [SelectComponent]);
  const { http } = setUpPage();
  await tryOrders<Desk>({
    open: () => {
      const fixture = TestBed.createComponent(ServicegroupsExtendedComponent);
      fixture.componentRef.setInput('id', '1');
      fixture.autoDetectChanges();
      const server = new SlowServer(http, ({ url, params }) => {
        if (url.endsWith('/user_timezone.json')) return { timezone: {} };
        const id = Number(/\/(\d+)\.json$/.exec(url)?.[1]);
        if (id) return { servicegroup: { Servicegroup: { id }, Services: [] }, username: 'Ada' };
        const isFound = ({ key, value }: (typeof groups)[number]): boolean =>
          value.includes(params.get('filter[Containers.name]') ?? '') ||
          (params.getAll('selected[]') ?? []).includes(String(key));
        return { servicegroups: groups.filter(isFound) };
      });
      return { server, fixture, screen: fixture.componentInstance };
    },
    happenings: [
      ...answers<Desk>(),
      happening('chooses', constantFrom(1, 2, 3), ({ screen }, id) => screen['choose'](id)),
      happening('searches', constantFrom('', '2', 'x'), ({ screen }, text) => screen['groups'].search(text)),
      happening('refreshes', constant(''), ({ screen }) => screen['refresh']()),
      happening('looks', constant(''), async (desk) => {
        await rest(desk);
        look(desk);
      }),
    ],
    finish: async (desk) => {
      await rest(desk);
      desk.server.answerAll();
      await rest(desk);
      desk.server.answerAll();
      if (desk.screen['list'].failed()) desk.screen['list'].load();
      desk.server.answerAll();
      expect(desk.screen['group']()).toBeDefined();
      look(desk);
    },
    clear: ({ server, fixture }) => {
      server.answerAll();
      fixture.destroy();
    },
  });
});
