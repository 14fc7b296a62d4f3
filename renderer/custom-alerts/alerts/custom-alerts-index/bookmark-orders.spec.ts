import { TestBed } from '@angular/core/testing';
import { constantFrom, nat } from 'fast-check';
import { expect, it } from 'vitest';
import { answers, happening, SlowServer, tryOrders } from '../../../testing/orders';
import { setUpPage } from '../../../testing/page-testing';
import { replaceTemplate } from '../../../testing/replace-template';
import { CustomalertsIndexComponent } from './customalerts-index.component';

const containersKey = 'filter[Hosts.container_id][]';
const hostKey = 'filter[Hosts.name]';
const serviceKey = 'filter[servicename]';
const offered = 4;
const bookmarks = [
  { 'Hosts.container_id': [offered, 9], 'Hosts.name': 'db' },
  { 'Hosts.container_id': [], 'Hosts.name': 'web', servicename: 'Ping' },
];
const isList = (url: string): boolean => url.endsWith('/customalerts/index.json');

/** A user who chooses bookmarks, types and resets, while the server takes its time. */
class Alerts {
  /** What the user has said last. */
  private wanted: Record<string, unknown> = { [containersKey]: [], [hostKey]: '', [serviceKey]: '' };
  private asked: Record<string, unknown> = {};
  private haveContainersFailed = false;
  readonly server = new SlowServer(
    setUpPage().http,
    ({ url }) => (isList(url) ? { customalerts: [] } : { containers: [{ key: offered, value: 'Servers' }] }),
    ({ url }) => (this.haveContainersFailed ||= !isList(url)),
  );
  private readonly fixture = TestBed.createComponent(CustomalertsIndexComponent);
  private readonly screen = this.fixture.componentInstance;

  choose(place: number): void {
    const bookmark = bookmarks[place];
    this.wanted = {
      [containersKey]: bookmark?.['Hosts.container_id'] ?? [],
      [hostKey]: bookmark?.['Hosts.name'] ?? '',
      [serviceKey]: bookmark?.servicename ?? '',
    };
    this.screen['onSelectedBookmark'](bookmark ? JSON.stringify(bookmark) : '');
  }

  type(text: string): void {
    this.wanted[serviceKey] = text;
    this.screen['list'].setFilter({ [serviceKey]: text });
  }

  rest(): void {
    this.screen['list'].onFilterChange();
  }

  reset(): void {
    this.wanted = { [containersKey]: [], [hostKey]: '', [serviceKey]: '' };
    this.screen['list'].resetFilter();
  }

  finish(): void {
    TestBed.tick();
    this.server.answerAll();
    this.rest();
    for (const { request } of this.server.open) {
      const { params } = request.request;
      const containers = (params.getAll(containersKey) ?? []).map(Number);
      this.asked = {
        [containersKey]: containers,
        [hostKey]: params.get(hostKey),
        [serviceKey]: params.get(serviceKey),
      };
    }
    const containers = this.wanted[containersKey] as number[];
    // Without the offered ones all stay: the server decides
    const kept = this.haveContainersFailed ? containers : containers.filter((id) => id === offered);
    expect(this.asked).toEqual({ ...this.wanted, [containersKey]: kept });
    this.server.answerAll();
  }

  clear(): void {
    this.fixture.destroy();
    TestBed.resetTestingModule();
  }
}

it('asks for what the user has said last, in whatever order bookmarks, typed texts and answers come', async () => {
  replaceTemplate(CustomalertsIndexComponent);
  await tryOrders<Alerts>({
    open: () => new Alerts(),
    happenings: [
      happening('choose bookmark', nat(2), (alerts, place) => alerts.choose(place)),
      happening('type', constantFrom('a', 'b'), (alerts, text) => alerts.type(text)),
      happening('rest', nat(0), (alerts) => alerts.rest()),
      happening('reset', nat(0), (alerts) => alerts.reset()),
      ...answers<Alerts>(),
    ],
    finish: (alerts) => alerts.finish(),
    clear: (alerts) => alerts.clear(),
  });
});
