import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormField } from '@angular/forms/signals';
import { By } from '@angular/platform-browser';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { constant, constantFrom } from 'fast-check';
import { expect, it } from 'vitest';
import { MultiSelectComponent } from '../../shared/controls';
import { answers, happening, SlowServer, tryOrders } from '../../testing/orders';
import { setUpPage } from '../../testing/page-testing';
import { replaceTemplate } from '../../testing/replace-template';
import { GroupFormComponent } from '../group-form/group-form.component';
import { HostgroupsEditComponent } from '../hostgroups/hostgroups-edit.component';

/** The hosts that each container offers. */
const offered: Record<number, number[]> = { 1: [3, 7, 9], 2: [3, 9], 5: [8], 6: [] };
const chosen = [3, 7];

interface Desk {
  server: SlowServer;
  fixture: ComponentFixture<HostgroupsEditComponent>;
  group: GroupFormComponent;
}

const hostsOf = ({ group }: Desk) => group['fields']['hosts']!._ids().value;
const containerOf = ({ group }: Desk): number => group['form'].record().container.parent_id!;
const optionsOf = ({ group }: Desk) => group['members'][0]!.options;
const rest = async ({ fixture }: Desk): Promise<void> => {
  await fixture.whenStable();
  await new Promise((done) => setTimeout(done));
};

it('a new group has those of the chosen hosts that its container offers, whichever was picked before', async () => {
  const paramMap = convertToParamMap({ chosen: chosen.join(',') });
  TestBed.overrideProvider(ActivatedRoute, { useValue: { snapshot: { paramMap } } });
  // The rest of the form would take seconds
  const template = `<vtx-multi-select [options]="members[0].options" [formField]="fields['hosts']._ids" />`;
  replaceTemplate(GroupFormComponent, template, [FormField, MultiSelectComponent]);
  const { http } = setUpPage();
  await tryOrders<Desk>({
    open: () => {
      const fixture = TestBed.createComponent(HostgroupsEditComponent);
      fixture.autoDetectChanges();
      const group = fixture.debugElement.query(By.directive(GroupFormComponent))
        .componentInstance as GroupFormComponent;
      const server = new SlowServer(http, ({ url, body }) => {
        if (url.endsWith('/loadContainers.json'))
          return { containers: Object.keys(offered).map((key) => ({ key: Number(key), value: key })) };
        if (url.endsWith('/loadHosttemplates.json')) return { hosttemplates: [] };
        const { containerId, filter, selected } = body as {
          containerId: number;
          filter: Record<string, string>;
          selected: number[];
        };
        // What is chosen comes with every answer, as far as the container has it
        const found = offered[containerId]!.filter((id) => filter['Hosts.name'] === '' || selected.includes(id));
        return { hosts: found.map((key) => ({ key, value: `host ${key}` })) };
      });
      return { server, fixture, group };
    },
    happenings: [
      ...answers<Desk>(),
      happening('picks container', constantFrom(1, 2, 5, 6), ({ group }, parent_id) =>
        group['form'].change({ container: { name: '', parent_id } }),
      ),
      happening('searches', constantFrom('', 'x'), (desk, text) => optionsOf(desk).search(text)),
      happening('time passes', constant(''), rest),
    ],
    finish: async (desk) => {
      await rest(desk);
      desk.server.answerAll();
      if (!containerOf(desk)) return;
      optionsOf(desk).search('');
      desk.server.answerAll();
      await rest(desk);
      await rest(desk);
      const possible = offered[containerOf(desk)]!;
      expect(hostsOf(desk)().toSorted()).toEqual(chosen.filter((id) => possible.includes(id)));
    },
    clear: ({ server, fixture, group }) => {
      server.answerAll();
      group['form'].discard();
      fixture.destroy();
    },
  });
});
