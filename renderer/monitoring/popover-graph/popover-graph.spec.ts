import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { setUpPage } from '../../testing/page-testing';
import { keepTimezone, TimezoneRecord } from '../../shared/time';
import { PopoverGraphComponent } from './popover-graph.component';

const readAt = Date.parse('2024-03-05T12:00:00Z');

describe('the popover graph', () => {
  beforeEach(() => vi.useFakeTimers({ now: readAt, toFake: ['Date', 'setTimeout', 'clearTimeout'] }));
  afterEach(() => vi.useRealTimers());

  it('shows the last four hours on the server’s clock, however late its row was drawn', () => {
    const { http } = setUpPage({ permissions: ['services.browser'] });
    const timezone = { server_time_iso: '2024-03-05T12:05:00Z', user_timezone: 'Europe/Berlin' } as TimezoneRecord;
    keepTimezone(timezone);
    vi.advanceTimersByTime(3_600_000);
    const fixture = TestBed.createComponent(PopoverGraphComponent);
    for (const [name, value] of Object.entries({ host: 'h', service: 's', timezone })) {
      fixture.componentRef.setInput(name, value);
    }
    fixture.detectChanges();
    const glyph = (fixture.nativeElement as HTMLElement).querySelector('i')!;
    const enter = (): void => ['mouseenter', 'pointermove'].forEach((name) => glyph.dispatchEvent(new Event(name)));
    const requests = () => http.match((request) => request.url.includes('/Graphgenerators/'));

    enter();
    vi.advanceTimersByTime(149);
    glyph.dispatchEvent(new Event('mouseleave'));
    vi.advanceTimersByTime(1000);
    expect(requests()).toEqual([]);

    enter();
    vi.advanceTimersByTime(150);
    const [request] = requests();
    const serverNow = Date.parse('2024-03-05T13:05:01Z') / 1000;
    expect(request!.request.params.get('end')).toBe(String(serverNow));
    expect(request!.request.params.get('start')).toBe(String(serverNow - 14_400));
    keepTimezone(undefined);
  });
});
