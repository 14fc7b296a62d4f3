import type { HttpRequest } from '@angular/common/http';
import { Component, inject, Injectable } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { constant, nat } from 'fast-check';
import { of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { FormDrafts } from '../../shared/forms';
import { HoldsUpSave } from '../../shared/requests/request-context';
import { NotyService } from '../../shared/toasts';
import { answers, happening, SlowServer, tryOrders } from '../../testing/orders';
import { type PageTest, setUpPage } from '../../testing/page-testing';
import { testWidget } from '../../testing/widget-testing';
import { BaseWidgetComponent } from './base-widget.component';
import { WidgetCard } from './widget-card';
import { WidgetSettingsService } from './widget-settings.service';
import { WidgetState } from './widget-state';

/** Of few values, so that many a choice is what it was before. */
interface Settings {
  order: number;
  isDescending: boolean;
  interval: number;
  filter: number;
  /** By a colleague. */
  note: number;
}

const inOrder = (order: number) => ({ order, isDescending: order > 1 });
const namesOf = (settings: Partial<Settings>) => Object.keys(settings) as (keyof Settings)[];

@Injectable({ providedIn: 'root' })
class ListService extends WidgetSettingsService<never, Settings> {
  readonly path = '/list.json';
  override readonly inseparable = [['order', 'isDescending']] as const;
}

@Component({ selector: 'vtx-list', template: '', providers: [WidgetCard] })
class ListComponent extends BaseWidgetComponent {
  readonly state = new WidgetState<Settings, Settings>(this, {
    settings: inject(ListService),
    load: (config) => of(config),
  });
}

class Desk {
  private stored: Settings = { ...inOrder(0), interval: 0, filter: 0, note: 0 };
  /** What was set last. */
  private wanted = this.stored;
  /** Of this, the server has refused. Its user is told so. */
  private readonly unsaved = new Set<keyof Settings>();
  /** A save was done without an answer. */
  private isUnheard = false;
  /** On the settings face since the last save. */
  typed: number | undefined;
  private fixture!: ComponentFixture<ListComponent>;
  readonly server;

  constructor({ http }: PageTest) {
    const answerTo = ({ method, body }: HttpRequest<unknown>) => {
      if (method === 'POST') this.stored = body as Settings;
      return { config: this.stored };
    };
    this.server = new SlowServer(http, answerTo, ({ body }, said) => {
      this.isUnheard ||= body !== null && said !== undefined;
      const sent = (body ?? {}) as Partial<Settings>;
      const isLost = (name: keyof Settings) => sent[name] === this.wanted[name] && sent[name] !== this.stored[name];
      for (const name of namesOf(sent).filter(isLost)) this.unsaved.add(name);
    });
    this.comeBack();
  }

  get state(): ListComponent['state'] {
    return this.fixture.componentInstance.state;
  }

  get isOpen(): boolean {
    return this.state.ready() && this.fixture.componentInstance.card.flipped();
  }

  /** The card knows what is stored. When it asks in vain, it can only go by that. */
  get isKnown(): boolean {
    return this.state.ready() && !this.isUnheard && this.state.applied().note === this.stored.note;
  }

  /** The card has asked what others have stored, and its save has not reached the server. */
  get isBetween(): boolean {
    return this.server.open.some(({ request: { request }, said }) =>
      request.method === 'POST' ? said === undefined : said !== undefined && request.context.get(HoldsUpSave),
    );
  }

  comeBack(): void {
    this.fixture?.destroy();
    this.fixture = TestBed.createComponent(ListComponent);
    this.fixture.componentRef.setInput('widgetInput', testWidget);
    TestBed.tick();
  }

  turn(): void {
    this.fixture.componentInstance.card.flipped.update((isFlipped) => !isFlipped);
    TestBed.tick();
  }

  keep(changes: Partial<Settings>): void {
    this.want(changes);
    this.state.keep(changes);
  }

  type(filter: number): void {
    this.typed = filter;
    this.state.config.update((config) => ({ ...config, filter }));
  }

  save(): void {
    this.want({ filter: this.state.config().filter });
    this.typed = undefined;
    this.state.submit();
  }

  noteElsewhere(): void {
    const note = this.stored.note + 1;
    this.stored = { ...this.stored, note };
    this.want({ note });
  }

  finish(): void {
    this.settle();
    const { typed, wanted } = this;
    const unsaved = [...this.unsaved];
    const front = unsaved.filter((name) => name !== 'filter').map((name) => [name, wanted[name]]);
    if (front.length > 0) this.keep(Object.fromEntries(front) as Partial<Settings>);
    if (unsaved.includes('filter')) {
      if (!this.isOpen) this.turn();
      this.type(wanted.filter);
      this.save();
      if (typed !== undefined) this.type(typed);
    }
    this.settle();
    expect(this.stored).toEqual(wanted);
    if (!this.isOpen) this.turn();
    this.state.load();
    this.settle();
    expect(this.state.applied()).toEqual(wanted);
    expect(this.state.config()).toEqual({ ...wanted, filter: typed ?? wanted.filter });
  }

  clear(): void {
    this.fixture.destroy();
    TestBed.inject(FormDrafts).drop(`/ card ${testWidget.id}`);
    const noty = TestBed.inject(NotyService);
    for (const { id } of noty.toasts()) noty.remove(id);
    // After a failure, no save may hold up the next card
    vi.advanceTimersByTime(100_000);
  }

  private want(changes: Partial<Settings>): void {
    for (const name of namesOf(changes)) this.unsaved.delete(name);
    this.wanted = { ...this.wanted, ...changes };
  }

  private settle(): void {
    this.server.answerAll();
    vi.advanceTimersByTime(30_000);
    this.server.answerAll();
  }
}

it('stores what was set last, also where that is what it was before', async () => {
  vi.useFakeTimers();
  const page = setUpPage();
  const isReady = ({ state }: Desk): boolean => state.ready();
  const isOpen = (desk: Desk): boolean => desk.isOpen;
  // Who takes back what is being saved, and leaves before it is, has entered nothing for the next visit
  const mayLeave = ({ state, typed }: Desk): boolean => !state.saving() || typed !== state.applied().filter;
  await tryOrders<Desk>({
    open: () => new Desk(page),
    happenings: [
      happening('order', nat(2), (desk, order) => desk.keep(inOrder(order)), isReady),
      happening('interval', nat(2), (desk, interval) => desk.keep({ interval }), isReady),
      happening('type', nat(2), (desk, filter) => desk.type(filter), isOpen),
      happening(
        'save',
        constant(''),
        (desk) => desk.save(),
        ({ isOpen, state }) => isOpen && !state.rests(),
      ),
      happening('turn', constant(''), (desk) => desk.turn(), mayLeave),
      happening('come back', constant(''), (desk) => desk.comeBack(), mayLeave),
      happening(
        'note',
        constant(''),
        (desk) => desk.noteElsewhere(),
        ({ isBetween }) => !isBetween,
      ),
      happening('load', constant(''), ({ state }) => state.load()),
      happening('poll', constant(''), ({ state }) => state.content.poll()),
      ...answers<Desk>(({ isKnown }, { method }) => method === 'POST' || isKnown),
    ],
    finish: (desk) => desk.finish(),
    clear: (desk) => desk.clear(),
  });
});
