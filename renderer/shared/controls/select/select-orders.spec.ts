import { Component, computed, type DebugElement, forwardRef, signal, type Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { form, FormField } from '@angular/forms/signals';
import { constant, constantFrom } from 'fast-check';
import { type Observable, Subject } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { MultiSelectComponent, MultiSelectOptgroupComponent, optionSource, SelectComponent } from '..';
import { happening, tryOrders } from '../../../testing/orders';
import { pressEntry } from '../../../testing/press-entry';
import { setUpPage } from '../../../testing/page-testing';
import { FormBeginnings } from '../options/form-beginnings';
import type { OptionQuery } from '../options/option-source';
import { awaitedNames } from './awaited-names';
import { SelectControl } from './select-control';

/** The hosts of each container. The server lists two of them, and finds all. */
const offers = { north: [1, 2, 3, 10, 11], south: [3, 4, 2, 31], none: [] } as const;
type Container = keyof typeof offers;

/** A form with a container and a select of its hosts, whatever the kind of the select. */
abstract class HostForm {
  readonly container = signal<Container>('north');
  readonly begun = signal(0);
  readonly questions: (OptionQuery & { answer: Subject<object[]> })[] = [];
  readonly hosts = optionSource({
    dependsOn: () => (this.container() === 'none' ? '' : this.container()),
    load: (query) => this.ask(query),
    selected: () => this.chosen(),
  });

  abstract chosen(): number[];
  abstract begin(hosts: readonly number[]): void;
  abstract optionsOf(hosts: readonly number[]): object[];

  /** As the server answers by now. */
  found({ search, selected }: OptionQuery): object[] {
    const hosts = offers[this.container()].filter(
      (host, place) => selected.includes(host) || (search ? `srv-${host}`.includes(search.toLowerCase()) : place < 2),
    );
    return this.optionsOf(hosts);
  }

  private ask(query: OptionQuery): Observable<object[]> {
    const answer = new Subject<object[]>();
    this.questions.push({ ...query, answer });
    return answer;
  }
}

abstract class ListForm extends HostForm {
  readonly record = signal<{ hosts: number[] }>({ hosts: [] });
  readonly fields = form(this.record);
  chosen = (): number[] => this.record().hosts;

  begin(hosts: readonly number[]): void {
    this.record.set({ hosts: [...hosts] });
    this.fields().reset();
  }
}

@Component({
  imports: [FormField, MultiSelectComponent],
  template: `<vtx-multi-select [options]="hosts" [formField]="fields.hosts" [debounceTime]="0" />`,
  providers: [{ provide: FormBeginnings, useExisting: forwardRef(() => SeveralHosts) }],
})
class SeveralHosts extends ListForm {
  optionsOf = (hosts: readonly number[]): object[] => hosts.map((key) => ({ key, value: `srv-${key}` }));
}

@Component({
  imports: [FormField, MultiSelectOptgroupComponent],
  template: `<vtx-multi-select-optgroup [options]="hosts" [formField]="fields.hosts" [debounceTime]="0" />`,
  providers: [{ provide: FormBeginnings, useExisting: forwardRef(() => HostsInGroups) }],
})
class HostsInGroups extends ListForm {
  optionsOf = (hosts: readonly number[]): object[] =>
    ['even', 'odd'].map((label, rest) => ({
      label,
      items: hosts.filter((host) => host % 2 === rest).map((value) => ({ value, label: `srv-${value}` })),
    }));
}

/** The options are a list that the screen has. */
@Component({
  imports: [FormField, MultiSelectComponent],
  template: `<vtx-multi-select [options]="listed()" [formField]="fields.hosts" />`,
  providers: [{ provide: FormBeginnings, useExisting: forwardRef(() => HostsOfScreen) }],
})
class HostsOfScreen extends ListForm {
  optionsOf = (hosts: readonly number[]): object[] => hosts.map((key) => ({ key, value: `srv-${key}` }));
  readonly listed = computed(() => this.optionsOf(offers[this.container()]));
}

@Component({
  imports: [FormField, SelectComponent],
  template: `<vtx-select [options]="hosts" [formField]="fields.hosts" [debounceTime]="0" />`,
  providers: [{ provide: FormBeginnings, useExisting: forwardRef(() => OneHost) }],
})
class OneHost extends HostForm {
  readonly record = signal({ hosts: 0 });
  readonly fields = form(this.record);
  chosen = (): number[] => [this.record().hosts].filter((host) => host !== 0);
  optionsOf = (hosts: readonly number[]): object[] => hosts.map((key) => ({ key, value: `srv-${key}` }));

  begin([hosts = 0]: readonly number[]): void {
    this.record.set({ hosts });
    this.fields().reset();
  }
}

/** Somebody who fills in the form, and what they would say is chosen. */
class User {
  readonly fixture: ComponentFixture<HostForm>;
  /** In whatever container. */
  chosen: number[] = [];
  /** Typed and taken for chosen; nobody has seen them there yet. */
  typed: number[] = [];

  constructor(
    kind: Type<HostForm>,
    private readonly hasOne: boolean,
  ) {
    this.fixture = TestBed.createComponent(kind);
    this.fixture.autoDetectChanges();
  }

  get form(): HostForm {
    return this.fixture.componentInstance;
  }

  get field(): HTMLInputElement {
    return (this.fixture.nativeElement as HTMLElement).querySelector('input')!;
  }

  get offered(): readonly number[] {
    return offers[this.form.container()];
  }

  get isOpen(): boolean {
    return this.field.getAttribute('aria-expanded') === 'true';
  }

  choose(host: number): void {
    this.chosen = this.hasOne ? [host] : [...this.chosen.filter((other) => other !== host), host];
  }

  private get select(): SelectControl<unknown> {
    const isSelect = ({ componentInstance }: DebugElement): boolean => componentInstance instanceof SelectControl;
    return this.fixture.debugElement.query(isSelect).componentInstance as SelectControl<unknown>;
  }

  open(): void {
    this.field.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
    TestBed.tick();
  }

  press(place: number): void {
    this.open();
    const options = document.querySelectorAll('[role=option]');
    const option = options[place % options.length];
    if (!option) return;
    const host = Number(option.textContent.trim().slice(4));
    // As it is shown: the form can still have to hear of it
    const isOut = !this.hasOne && option.ariaSelected === 'true';
    pressEntry(this.select, host);
    if (isOut) this.drop(host);
    else this.choose(host);
    if (this.hasOne) this.typed = [];
  }

  takeOut(): void {
    const chip = (this.fixture.nativeElement as HTMLElement).querySelector('.vtx-value');
    if (!chip) return;
    chip.querySelector('button')!.click();
    this.drop(Number(chip.textContent.replace(/\D/g, '')));
    TestBed.tick();
  }

  private drop(host: number): void {
    this.chosen = this.chosen.filter((other) => other !== host);
    this.typed = this.typed.filter((other) => other !== host);
  }

  escape(): void {
    // The first one only closes the list of several
    if (this.hasOne || !this.isOpen) this.typed = [];
    this.strike('Escape');
  }

  begin(hosts: readonly number[]): void {
    this.chosen = this.hasOne ? hosts.slice(0, 1) : [...hosts];
    this.typed = [];
    this.form.begin(hosts);
    this.form.begun.update((count) => count + 1);
  }

  strike(key: string): void {
    this.field.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
    TestBed.tick();
  }

  name(host: number, end: string): void {
    this.field.focus();
    for (const text of ['srv', `srv-${host}`]) {
      this.field.value = text;
      this.field.dispatchEvent(new Event('input'));
    }
    if (end === 'the mouse') this.field.blur();
    else this.strike(end);
    this.typed = this.hasOne ? [host] : [...this.typed, host];
    this.look();
  }

  /** What a quick list had is chosen by now. */
  look(): void {
    const isThere = (host: number): boolean => this.form.chosen().includes(host);
    this.typed.filter(isThere).forEach((host) => this.choose(host));
    this.typed = this.typed.filter((host) => !isThere(host));
  }

  async rest(): Promise<void> {
    for (let round = 0; round < 3; round++) {
      TestBed.tick();
      await new Promise((done) => setTimeout(done));
    }
    this.look();
  }

  /** To a search, the name is missed, which is told; to the next one the server can answer again. */
  async lose(): Promise<void> {
    // Nobody waits for the others any more
    const question = this.form.questions.splice(0).pop();
    if (question?.search === `srv-${this.typed[0]}`) this.typed.shift();
    question?.answer.error(new Error('no connection'));
    await this.rest();
  }

  async answer(): Promise<void> {
    for (let turn = 0; turn < 50; turn++) {
      await this.rest();
      const [question] = this.form.questions.splice(0, 1);
      if (!question && !awaitedNames.loading()) break;
      if (!question) continue;
      question.answer.next(this.form.found(question));
      question.answer.complete();
    }
    // What this container doesn't have was told
    this.typed = [];
  }
}

beforeEach(() => void setUpPage());

it.each([
  ['one host', OneHost],
  ['several hosts', SeveralHosts],
  ['several hosts in groups', HostsInGroups],
  ['several hosts of a list', HostsOfScreen],
])('saves what its user would say is chosen, in whatever order things happen: %s', async (_kind, kind) => {
  const hasOne = kind === OneHost;
  await tryOrders<User>({
    open: () => new User(kind, hasOne),
    happenings: [
      ...(['Enter', 'Tab', 'the mouse'] as const).map((end) =>
        happening<User, number>(
          `types a name before ${end}`,
          constantFrom(1, 2, 3, 4, 10, 11, 31),
          (user, host) => user.name(host, end),
          (user, host) => user.offered.includes(host as never),
        ),
      ),
      happening('begins to type', constantFrom('s', 'srv-1'), (user, text) => {
        user.field.value = text;
        user.field.dispatchEvent(new Event('input'));
        // In place of the former name
        if (hasOne) user.typed = [];
      }),
      happening('chooses another container', constantFrom<Container>('north', 'south', 'none'), ({ form }, container) =>
        form.container.set(container),
      ),
      happening('presses an entry', constantFrom(0, 1, 2), (user, place) => user.press(place)),
      happening(
        'takes one out',
        constant(''),
        (user) => user.takeOut(),
        () => !hasOne,
      ),
      happening('presses Escape', constant(''), (user) => user.escape()),
      happening(
        'goes on to another record',
        constantFrom([], [2], [3, 11]),
        async (user, hosts) => {
          await user.rest();
          user.begin(hosts);
        },
        (user, hosts) => hosts.every((host) => user.offered.includes(host as never)),
      ),
      happening('rests', constant(''), (user) => user.rest()),
      happening('an answer gets lost', constant(''), (user) => user.lose()),
      happening('the server answers', constant(''), (user) => user.answer()),
    ],
    finish: async (user) => {
      await user.answer();
      // What could not be loaded is asked for once more
      user.strike('Escape');
      user.open();
      await user.answer();
      const { offered } = user;
      expect(awaitedNames.loading()).toBe(false);
      expect(new Set(user.form.chosen())).toEqual(
        new Set(user.chosen.filter((host) => offered.includes(host as never))),
      );
    },
    clear: ({ fixture }) => {
      fixture.destroy();
      awaitedNames.forgetMissed();
    },
  });
});
