import { TestBed } from '@angular/core/testing';
import { constant, nat } from 'fast-check';
import { expect, it, vi } from 'vitest';
import { LinkedTimeRange, TimeRange } from '../../shared/charts/time-range';
import { answers, happening, SlowServer, tryOrders } from '../../testing/orders';
import { setUpPage } from '../../testing/page-testing';
import { BrowserTimelineComponent } from './browser-timeline.component';

const hour = 3600;
const day = 24 * hour;
const first = Date.UTC(2026, 5, 1, 10) / 1000;

/** One long outage every day, in the morning. */
function outagesIn({ start, end }: TimeRange): TimeRange[] {
  const days = Array.from({ length: 5 }, (_, place) => (Math.floor(start / day) + place) * day);
  return days.map((from) => ({ start: from, end: Math.min(from + 11 * hour, end) })).filter((one) => one.start < end);
}

interface View {
  range: { setRange: (start: number, end: number, options: object) => void };
}

/** A user who turns to other hours, in the timeline and in the chart below it, while time goes on. */
class Page {
  private now = first;
  /** Without these, the newest. */
  private chosen: TimeRange | undefined;
  private shown: TimeRange = { start: 0, end: 0 };
  private readonly link = new LinkedTimeRange();
  readonly server = new SlowServer(setUpPage().http, ({ params }) => {
    const [from, to] = ['start', 'end'].map((name) => Math.floor(Number(params.get(name)))) as [number, number];
    const period = to > 0 ? { start: from, end: to } : { start: this.now - 72 * hour, end: this.now };
    const servicestatehistory = outagesIn({ ...period, end: Math.min(period.end, this.now) }).map(({ start, end }) => ({
      group: 4,
      className: 'bg-critical',
      content: '',
      start: new Date(start * 1000).toISOString(),
      end: new Date(end * 1000).toISOString(),
    }));
    return { ...period, groups: [{ id: 4, content: 'States' }], servicestatehistory };
  });
  private readonly fixture = TestBed.createComponent(BrowserTimelineComponent);
  private readonly timeline = this.fixture.componentInstance;

  constructor() {
    this.fixture.componentRef.setInput('type', 'Service');
    this.fixture.componentRef.setInput('timerange$', this.link.range$);
    this.timeline.onTimerangeChange.subscribe((range) => this.link.report(range));
    this.link.range$.subscribe((range) => (this.shown = range));
    this.fixture.detectChanges();
  }

  get isDrawn(): boolean {
    return this.timeline['view'] !== undefined;
  }

  drag(days: number): void {
    this.chosen = { start: first - (days + 4) * 24 * hour, end: first - (days + 4) * 24 * hour + 6 * hour };
    const { range } = this.timeline['view'] as unknown as View;
    range.setRange(this.chosen.start * 1000, this.chosen.end * 1000, { byUser: true });
  }

  /** Other hours than it has: there is nothing to choose in those. */
  chooseInChart(days: number): void {
    const start = (days > 0 ? first - days * 24 * hour : this.now) - 3 * hour;
    if (Math.abs(this.shown.start - start) <= 1) return;
    const range = { start, end: start + 3 * hour };
    this.chosen = days > 0 ? range : undefined;
    this.link.report(range);
  }

  /** The chart goes on by itself where it shows the newest values. */
  passMinute(): void {
    const isNewest = this.shown.end >= this.now - 1;
    this.now += 60;
    if (isNewest) this.link.report({ start: this.shown.start, end: this.now });
  }

  refresh(): void {
    this.fixture.componentRef.setInput('lastUpdated', new Date());
    this.fixture.detectChanges();
  }

  async rest(): Promise<void> {
    await vi.advanceTimersByTimeAsync(600);
  }

  async finish(): Promise<void> {
    for (const next of [() => this.refresh(), () => this.refresh(), () => undefined]) {
      do {
        await this.rest();
        this.server.answerAll();
        await this.rest();
      } while (this.server.open.length > 0);
      next();
    }
    const { start, end } = this.timeline['hours']();
    const share = outagesIn({ start, end }).reduce((sum, one) => sum + one.end - Math.max(one.start, start), 0);
    expect(this.timeline['hasFailed']()).toBe(false);
    expect(this.timeline['failureDurationInPercent']()).toBe(((100 * share) / (end - start)).toFixed(3));
    expect({ start, end }).toEqual(this.chosen ?? { start: expect.any(Number) as number, end: this.now });
    if (this.chosen) expect(this.shown).toEqual(this.chosen);
  }

  clear(): void {
    this.fixture.destroy();
    TestBed.resetTestingModule();
    vi.useRealTimers();
  }
}

it('shows the hours that were chosen last, or the newest, whatever the order of choices, answers and minutes', async () => {
  // No stopped clock waits until the code of the timeline has come
  await import('vis-timeline/esnext');
  await tryOrders<Page>({
    open: () => {
      vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
      return new Page();
    },
    happenings: [
      happening<Page, number>(
        'drag',
        nat(3),
        (page, days) => page.drag(days),
        ({ isDrawn }) => isDrawn,
      ),
      happening<Page, number>('choose in the chart', nat(3), (page, days) => page.chooseInChart(days)),
      ...(['passMinute', 'refresh', 'rest'] as const).map((deed) =>
        happening<Page, string>(deed, constant(''), (page) => page[deed]()),
      ),
      ...answers<Page>(),
    ],
    finish: (page) => page.finish(),
    clear: (page) => page.clear(),
  });
});
