import { render } from 'lit';
import { shortWidgetName } from '../../src/bridge/custom-widget';
import { fileAddress } from '../../src/bridge/file-address';
import type { DesktopApi } from '../../src/bridge/operations';
import type { CustomWidget, Platform, ProfileSettings } from '../../src/bridge/records';
import { HttpClient } from './http-client';
import { readCounts, type Counts } from './status-answer';
import { statusRequest } from './status-request';
import { activeTiles, sizingFor, stripOf, type Strip, type Tile } from './strip';
import { stripTemplate } from './strip-template';

const layoutTime = 20;
const defaultInterval = 60;

/** One status widget: asks the server again and again, and keeps its window as large as what it shows. */
export class StatusWidget {
  private readonly key: string;
  private readonly http = new HttpClient();
  private platform: Platform = 'linux';
  private icon = '';
  private server = '';
  private interval = defaultInterval;
  private widget: CustomWidget | undefined;
  private counts: Counts = {};
  private strip: Strip = { view: 'waiting' };
  private timer: ReturnType<typeof setInterval> | undefined;
  private asked = 0;
  private answered = 0;

  constructor(
    private readonly desktopApi: DesktopApi,
    private readonly place: HTMLElement,
  ) {
    this.key = desktopApi.key ?? '';
  }

  async start(): Promise<void> {
    this.desktopApi.getPlatform().then((platform) => (this.platform = platform), console.error);
    this.desktopApi.getAssets().then(({ favicon }) => {
      this.icon = fileAddress(favicon);
      this.draw();
    }, console.error);
    await this.readSettings();
    this.draw();
    // Before the first answer: a server that never gives one is asked again
    this.startTimer();
    // After a sleep of the computer the timer would let the old counts stand for up to another interval
    addEventListener('online', () => void this.poll());
    await this.poll();
  }

  private startTimer(): void {
    clearInterval(this.timer);
    this.timer = setInterval(() => void this.poll(), this.interval * 1000);
  }

  private async poll(): Promise<void> {
    const request = ++this.asked;
    let counts: Counts | undefined;
    try {
      counts = await this.requestCounts();
    } catch (error) {
      // The error view sends its reader to the console
      console.error(error);
    }
    // A newer request has told more already
    if (request < this.answered) return;
    this.answered = request;
    this.counts = counts ?? this.counts;
    // Counted from the answer: a slow server is not asked ever faster
    this.startTimer();
    await this.update(counts === undefined);
  }

  private async requestCounts(): Promise<Counts> {
    if (!this.server) throw new Error('No server is set: sign in first');
    if (!this.widget) throw new Error(`The settings hold no widget ${this.key}`);
    const answer = await this.http.post(
      `${this.server}/dashboards/desktopWidget.json`,
      statusRequest(this.widget.widgetFilter),
    );
    return readCounts(answer);
  }

  private async update(failed: boolean): Promise<void> {
    await this.readSettings();
    const { widgetFilterSortItems = [], widgetFilter = {} } = this.widget ?? {};
    const before = this.strip;
    this.strip = stripOf(activeTiles(widgetFilterSortItems, widgetFilter, this.counts), failed);
    const { makeRoom, size } = sizingFor(before, this.strip, this.platform);
    if (makeRoom) void this.desktopApi.setIntermediateWidgetSize(makeRoom.width, makeRoom.height, this.key);
    this.draw();
    if (!size) return;
    setTimeout(() => {
      const { width, height } = size === 'content' ? this.contentSize() : size;
      void this.desktopApi.setWidgetSize(width, height, this.key);
    }, layoutTime);
  }

  /** The user may have changed the widget; one that was deleted meanwhile goes on as it was. */
  private async readSettings(): Promise<void> {
    let settings: ProfileSettings;
    try {
      settings = await this.desktopApi.getSettings();
    } catch (error) {
      return console.error(error);
    }
    const interval = settings.timerInterval ?? 0;
    this.interval = interval > 0 ? interval : defaultInterval;
    this.widget = settings.customWidgets?.[this.key] ?? this.widget;
    // A widget keeps the server and key that it started with
    if (this.server || !settings.credentials?.path) return;
    this.server = settings.credentials.path;
    this.http.defaultHeaders['Authorization'] = `X-VTX-API ${settings.credentials.apikey ?? ''}`;
  }

  private contentSize() {
    const { width, height } = this.place.firstElementChild!.getBoundingClientRect();
    return { width: Math.trunc(width), height: Math.trunc(height) };
  }

  private draw(): void {
    const fullName = this.widget?.name ?? '';
    const content = { name: shortWidgetName(fullName), fullName, icon: this.icon, strip: this.strip };
    render(
      stripTemplate(content, {
        open: (tile, unhandled) => this.open(tile, unhandled),
        close: () => void this.desktopApi.closeWidget(this.key),
      }),
      this.place,
    );
  }

  private open(tile: Tile, unhandled: boolean): void {
    void this.desktopApi.openMain(this.key, tile.objects, tile.name.toLowerCase(), unhandled);
  }
}
