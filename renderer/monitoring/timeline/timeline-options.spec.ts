import { describe, expect, it } from 'vitest';
import { timelineOptions } from './timeline-options';

describe('the timeline’s axis', () => {
  it('follows the clocks of the user’s zone, also in summer', () => {
    const { moment } = timelineOptions({ start: 0, end: 1 }, 'en-US', 'Europe/Berlin');
    const hours = ['2026-01-10T12:00:00Z', '2026-07-10T12:00:00Z'].map((at) => moment!(new Date(at)).format('H'));
    expect(hours).toEqual(['13', '14']);
  });
});
