import type { HttpRequest } from '@angular/common/http';
import { Component, inject, viewChild } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { constant, nat, tuple } from 'fast-check';
import { expect, it, vi } from 'vitest';
import { ModalService } from '../../shared/overlays';
import { answers, happening, SlowServer, tryOrders } from '../../testing/orders';
import { PageTest, setUpPage } from '../../testing/page-testing';
import type { DashboardTab } from '../dashboards.records';
import { DashboardCreateNewTabModalComponent } from '../modals/dashboard-create-new-tab-modal.component';
import { DashboardTabsComponent } from '../tabs/dashboard-tabs.component';
import { DashboardState } from './dashboard-state';
import { LastTab } from './last-tab';
import { TabActions } from './tab-actions';

const fresh = (id: number, name = `Tab ${id}`): DashboardTab => ({
  id,
  name,
  locked: false,
  isOwner: true,
  shared: false,
  pinned: false,
  source_tab_id: 0,
  check_for_updates: false,
});

/** The page without its cards. */
@Component({
  imports: [DashboardCreateNewTabModalComponent, DashboardTabsComponent],
  providers: [DashboardState, ModalService, TabActions],
  template: `
    <vtx-dashboard-tabs [(tabs)]="state.tabs" [currentTabId]="state.currentTabId()" />
    <vtx-dashboard-create-new-tab-modal (newTabCreated)="state.index.load()" />
  `,
})
class PageComponent {
  readonly state = inject(DashboardState);
  readonly actions = inject(TabActions);
  readonly bar = viewChild.required(DashboardTabsComponent);
  readonly creation = viewChild.required(DashboardCreateNewTabModalComponent);
}

/** A user with some tabs, and their slow server. */
class Desk {
  private stored = [1, 2, 3].map((id) => fresh(id));
  private lastId = 3;
  private fixture: ComponentFixture<PageComponent> | undefined;
  readonly server: SlowServer;

  constructor({ http }: PageTest) {
    TestBed.inject(LastTab).id.set(0);
    this.server = new SlowServer(http, (request) => this.answerTo(request));
    this.comeBack();
    this.server.answerAll();
  }

  get page(): PageComponent {
    return this.fixture!.componentInstance;
  }

  get shown(): readonly DashboardTab[] {
    return this.page.state.tabs();
  }

  comeBack(): void {
    this.clear();
    this.fixture = TestBed.createComponent(PageComponent);
    this.page.state.index.load();
    this.fixture.detectChanges();
  }

  move([from, to]: readonly [number, number]): void {
    const drop = { previousIndex: from % this.shown.length, currentIndex: to % this.shown.length };
    this.page.bar()['drop'](drop as Parameters<DashboardTabsComponent['drop']>[0]);
  }

  share(place: number): void {
    const { id, shared } = this.at(place);
    this.page.bar()[shared ? 'stopSharing' : 'startSharing'](id);
  }

  rename(place: number): void {
    const bar = this.page.bar();
    if (bar['entries'].saving()) return;
    bar['tabIdModal'].set(this.at(place).id);
    bar['entries'].begin('rename');
    bar['newTabNameModal'].update((name) => `${name}+`);
    bar.submitRenameTab();
  }

  create(): void {
    const creation = this.page.creation();
    if (creation['entries'].saving()) return;
    creation['entries'].begin('create');
    creation['newTabName'].set('New');
    creation['createNewTab']();
  }

  lock(): void {
    const { actions, state } = this.page;
    if (!state.isGivingWay()) actions.lockOrUnlock(!state.rights().isLocked);
  }

  remove(place: number): void {
    this.page.actions.deleteTab(this.at(place).id);
  }

  open(place: number): void {
    this.page.state.open(this.at(place).id);
  }

  async finish(): Promise<void> {
    for (let round = 0; round < 8; round++) {
      this.server.answerAll();
      await vi.advanceTimersByTimeAsync(round % 4 === 3 ? 60_000 : 0);
    }
    expect(this.shown).toEqual(this.stored);
    expect(this.page.state.currentTab() !== undefined).toBe(this.stored.length > 0);
    expect(this.page.state.isGivingWay()).toBe(false);
  }

  clear(): void {
    this.fixture?.destroy();
  }

  private at(place: number): DashboardTab {
    return this.shown[place % this.shown.length]!;
  }

  private answerTo({ url, method, body }: HttpRequest<unknown>): object | number {
    const action = /dashboards\/(\w+)/.exec(url)![1]!;
    if (action === 'index')
      return { tabs: this.stored.map((tab) => ({ ...tab })), tabRotationInterval: 0, widgets: [] };
    if (method === 'GET') return this.stored.some(({ id }) => url.endsWith(`/${id}.json`)) ? { widgets: [] } : 404;
    const { order, DashboardTab: sent } = body as { order?: number[]; DashboardTab: { id: number; name: string } };
    if (order) {
      const known = order.flatMap((id) => this.stored.find((tab) => tab.id === id) ?? []);
      this.stored = [...known, ...this.stored.filter((tab) => !known.includes(tab))];
      return {};
    }
    if (action === 'addNewTab') {
      const tab = fresh(++this.lastId, sent.name);
      this.stored.push(tab);
      return { DashboardTab: { DashboardTab: { ...tab } } };
    }
    const tab = this.stored.find(({ id }) => id === sent.id);
    if (!tab) return 404;
    if (action === 'deleteDashboardTab') this.stored = this.stored.filter((other) => other !== tab);
    else if (action === 'renameDashboardTab') tab.name = sent.name;
    else if (action === 'lockOrUnlockTab') tab.locked = (sent as { locked?: string }).locked === 'true';
    else tab.shared = action === 'startSharing';
    return {};
  }
}

it('shows the tabs as they are stored, whatever was done with them in which order', async () => {
  vi.useFakeTimers();
  // Each bar that is gone by the time of an answer
  vi.spyOn(console, 'warn').mockReturnValue();
  const page = setUpPage();
  const hasTabs = ({ shown }: Desk): boolean => shown.length > 0;
  await tryOrders<Desk>({
    open: () => new Desk(page),
    happenings: [
      happening('move', tuple(nat(5), nat(5)), (desk, way) => desk.move(way), hasTabs),
      ...(['share', 'rename', 'remove', 'open'] as const).map((act) =>
        happening<Desk, number>(act, nat(5), (desk, place) => desk[act](place), hasTabs),
      ),
      happening('lock', constant(''), (desk) => desk.lock(), hasTabs),
      happening('create', constant(''), (desk) => desk.create()),
      happening('leave and come back', constant(''), (desk) => desk.comeBack()),
      happening('time passes', constant(''), async () => void (await vi.advanceTimersByTimeAsync(100))),
      // What is refused stays in sight as the user wants it
      ...answers<Desk>((_, { method }) => method === 'GET'),
    ],
    finish: (desk) => desk.finish(),
    clear: (desk) => desk.clear(),
  });
});
