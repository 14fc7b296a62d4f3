import { Component, type DebugElement, inject, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { form, FormField } from '@angular/forms/signals';
import type { HttpRequest } from '@angular/common/http';
import { constant, constantFrom, nat } from 'fast-check';
import { expect, it } from 'vitest';
import { MultiSelectComponent, optionSource } from '..';
import { answers, happening, SlowServer, tryOrders } from '../../../testing/orders';
import { setUpPage } from '../../../testing/page-testing';
import { pressEntry } from '../../../testing/press-entry';
import { withMissing } from '../../forms/drafts/with-missing';
import { ServerRequests } from '../../requests';
import { SelectControl } from '../select/select-control';

/** The hosts of each container; 0 is none. The server lists two of them, those that are named, and finds all. */
const offers: readonly (readonly number[])[] = [[], [1, 2, 3, 10], [3, 4, 2, 31], []];

function answerTo({ params }: HttpRequest<unknown>): object {
  const named = params.getAll('selected[]') ?? [];
  const text = params.get('filter[Hosts.name]') ?? '';
  const found = offers[Number(params.get('container'))]!.filter(
    (host, place) => named.includes(String(host)) || (text ? `srv-${host}`.includes(text) : place < 2),
  );
  return { hosts: found.map((host) => ({ key: String(host), value: `srv-${host}` })) };
}

interface Group {
  container: number;
  hosts: number[];
}

@Component({
  imports: [FormField, MultiSelectComponent],
  template: `<vtx-multi-select [options]="hosts" [formField]="fields.hosts" [debounceTime]="0" />`,
})
class GroupForm {
  private readonly requests = inject(ServerRequests);
  readonly record = signal<Group>({ container: 0, hosts: [] });
  readonly fields = form(this.record);
  readonly hosts = optionSource<{ key: number; value: string }>({
    dependsOn: () => this.record().container,
    load: ({ parameters }) =>
      this.requests.readMember('hosts', '/hosts.json', { ...parameters, container: this.record().container }),
    selected: () => this.record().hosts,
    searchKey: 'filter[Hosts.name]',
    keyType: 'number',
  });
}

/** Somebody at the form of a group, and what they would say is chosen, in whatever container. */
class User {
  fixture!: ComponentFixture<GroupForm>;
  chosen: number[] = [];

  constructor(readonly server: SlowServer) {
    this.open({ container: 1, hosts: [1, 10] }, false);
  }

  get form(): GroupForm {
    return this.fixture.componentInstance;
  }

  /** What the container has of it. */
  get right(): number[] {
    return offers[this.form.record().container]!.filter((host) => this.chosen.includes(host));
  }

  open(record: Group, isResumed: boolean): void {
    this.fixture = TestBed.createComponent(GroupForm);
    this.fixture.autoDetectChanges();
    this.begin(record);
    if (isResumed) this.form.hosts.awaited.resume();
    TestBed.tick();
  }

  /** Another record comes in the place of the last one. */
  begin(record: Group): void {
    this.chosen = record.hosts;
    this.form.record.set(record);
    this.form.fields().reset();
  }

  comeBack(): void {
    const { chosen } = this;
    const record = withMissing(this.form.record(), this.form.fields);
    this.fixture.destroy();
    this.open(record, true);
    this.chosen = chosen;
  }

  press(place: number): void {
    const isSelect = ({ componentInstance }: DebugElement): boolean => componentInstance instanceof SelectControl;
    const select = this.fixture.debugElement.query(isSelect).componentInstance as SelectControl<number[]>;
    const found = select['found']();
    const host = found[place % found.length]?.value as number | undefined;
    if (host === undefined) return;
    const isOut = select['chosen']().some(({ value }) => value === host);
    pressEntry(select, host);
    this.chosen = isOut ? this.chosen.filter((other) => other !== host) : [...this.chosen, host];
  }

  /** Whenever nothing holds a save back, the record is what its user would say. */
  look(): void {
    const { awaited, failed } = this.form.hosts;
    // Nothing is saved without a container
    if (this.form.record().container === 0 || awaited.loading() || awaited.failed() || failed()) return;
    expect([...this.form.record().hosts].sort()).toEqual([...this.right].sort());
  }
}

const rest = async (): Promise<void> => {
  for (let round = 0; round < 3; round++) {
    TestBed.tick();
    await new Promise((done) => setTimeout(done));
  }
};

it('has a save wait as long as another container can take away what is chosen, in whatever order things happen', async () => {
  const { http } = setUpPage();
  await tryOrders<User>({
    open: () => new User(new SlowServer(http, answerTo)),
    happenings: [
      ...answers<User>(),
      happening('chooses the container', nat(offers.length - 1), ({ form }, container) =>
        form.record.update((record) => ({ ...record, container })),
      ),
      happening('presses an entry', nat(3), (user, place) => user.press(place)),
      happening('types', constantFrom('', 'srv-1', '3'), ({ form }, text) => form.hosts.look(text, 0)),
      happening('wants them anew', constant(''), ({ form }) => form.hosts.load()),
      happening('goes on to another group', constantFrom([], [2], [3, 10]), async (user, hosts) => {
        await rest();
        user.begin({ container: 1, hosts: [...hosts] });
        user.form.hosts.beginAgain();
      }),
      happening('leaves and comes back', constant(''), (user) => user.comeBack()),
      happening('rests', constant(''), rest),
      happening('looks', constant(''), (user) => user.look()),
    ],
    finish: async (user) => {
      user.server.answerAll();
      await rest();
      if (user.form.hosts.failed()) user.form.hosts.load();
      user.server.answerAll();
      await rest();
      user.server.answerAll();
      await rest();
      expect(user.form.hosts.awaited.loading()).toBe(false);
      user.look();
    },
    clear: ({ server, fixture }) => {
      server.answerAll();
      fixture.destroy();
    },
  });
});
