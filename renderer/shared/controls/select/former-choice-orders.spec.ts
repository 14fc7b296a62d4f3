import { Component, signal, viewChild } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { form, FormField } from '@angular/forms/signals';
import { constant, constantFrom } from 'fast-check';
import { expect, it } from 'vitest';
import { MultiSelectComponent, SelectComponent } from '..';
import { happening, tryOrders } from '../../../testing/orders';
import { setUpPage } from '../../../testing/page-testing';
import { pressEntry } from '../../../testing/press-entry';

/** What each container offers. */
const offers: Readonly<Record<string, readonly number[]>> = { north: [1, 2, 3], south: [3, 4], none: [] };
type Container = 'none' | 'north' | 'south';

interface HostRecord {
  template: number;
  groups: number[];
}

@Component({
  imports: [FormField, MultiSelectComponent, SelectComponent],
  template: `
    <vtx-select [options]="options()" [formField]="fields.template" />
    <vtx-multi-select [options]="options()" [formField]="fields.groups" />
  `,
})
class HostForm {
  readonly record = signal<HostRecord>({ template: 1, groups: [1, 2, 3] });
  readonly fields = form(this.record);
  readonly options = signal(optionsOf('north'));
  readonly template = viewChild.required(SelectComponent);
  readonly groups = viewChild.required(MultiSelectComponent);
}

const optionsOf = (container: Container): { key: number; value: string }[] =>
  offers[container]!.map((key) => ({ key, value: `Name ${key}` }));

interface Desk {
  fixture: ComponentFixture<HostForm>;
  container: Container;
  /** As it was chosen, wherever that was. */
  chosen: HostRecord;
}

const rest = async ({ fixture }: Desk): Promise<void> => {
  fixture.detectChanges();
  await new Promise((done) => setTimeout(done));
  fixture.detectChanges();
};
const go = (desk: Desk, container: Container): void => {
  desk.container = container;
  desk.fixture.componentInstance.options.set(optionsOf(container));
};
/** Such as with "Create another". What the former one has dropped is reported by then. */
const begin = async (desk: Desk, record: HostRecord): Promise<void> => {
  await rest(desk);
  const { componentInstance } = desk.fixture;
  desk.chosen = record;
  componentInstance.record.set(record);
  componentInstance.fields().reset();
};

/** Among what is offered; the others stay chosen. */
async function choose(desk: Desk, option: number): Promise<void> {
  await rest(desk);
  const { groups, record, template } = desk.fixture.componentInstance;
  if (!offers[desk.container]!.includes(option)) return;
  pressEntry(template(), option);
  pressEntry(groups(), option);
  const others = desk.chosen.groups.filter((other) => other !== option);
  const isChosen = record().groups.includes(option);
  desk.chosen = { template: option, groups: [...others, ...(isChosen ? [option] : [])].sort() };
}

it('has the choices of a container again for whoever comes back to it, and nothing of another record', async () => {
  setUpPage();
  await tryOrders<Desk>({
    open: () => {
      const fixture = TestBed.createComponent(HostForm);
      fixture.autoDetectChanges();
      return { fixture, container: 'north', chosen: { template: 1, groups: [1, 2, 3] } };
    },
    happenings: [
      happening('the container is', constantFrom<Container>('north', 'south', 'none'), go),
      happening('the user chooses', constantFrom(1, 2, 3, 4), choose),
      happening('time passes', constant(''), rest),
      happening(
        'another record',
        constantFrom<HostRecord>({ template: 0, groups: [] }, { template: 2, groups: [3] }),
        begin,
      ),
    ],
    finish: async (desk) => {
      for (const container of ['south', 'north'] as const) {
        await rest(desk);
        go(desk, container);
        await rest(desk);
        const isOffered = (option: number): boolean => offers[container]!.includes(option);
        const { template, groups } = desk.chosen;
        const record = desk.fixture.componentInstance.record();
        expect({ ...record, groups: record.groups.toSorted() }).toEqual({
          template: isOffered(template) ? template : 0,
          groups: groups.filter(isOffered),
        });
      }
    },
    clear: ({ fixture }) => fixture.destroy(),
  });
});
