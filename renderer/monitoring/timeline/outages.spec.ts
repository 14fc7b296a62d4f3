import { describe, expect, it } from 'vitest';
import { outageShare, outagesOf } from './outages';
import { TimelineItem } from './timeline.records';

const hour = 3600;
const item = (group: number, className: string, from: number, to: number): TimelineItem => ({
  group,
  className,
  content: '',
  start: new Date(from * hour * 1000).toISOString(),
  end: new Date(to * hour * 1000).toISOString(),
});

describe('the share of outages', () => {
  it('counts what lies inside the window, of the object itself only', () => {
    const items = [
      item(5, 'bg-down', 12, 13),
      item(5, 'bg-down-soft', 9.75, 10.25),
      item(5, 'bg-up', 13, 20),
      item(4, 'bg-critical', 14, 15),
      item(5, 'bg-down', 5, 10),
    ];
    const window = { start: 10 * hour, end: 20 * hour };
    expect(outageShare(outagesOf(items, 'Host'), window).toFixed(3)).toBe('12.500');
    expect(outageShare(outagesOf(items, 'Service'), window).toFixed(3)).toBe('10.000');
    const asTexts = items.map((one) => ({ ...one, group: String(one.group) as unknown as number }));
    expect(outageShare(outagesOf(asTexts, 'Host'), window).toFixed(3)).toBe('12.500');
    const goingOn = { ...item(5, 'bg-down', 19, 20), end: null as unknown as string };
    expect(outageShare(outagesOf([goingOn], 'Host'), window).toFixed(3)).toBe('10.000');
    expect(outageShare([], window).toFixed(3)).toBe('0.000');
  });
});
