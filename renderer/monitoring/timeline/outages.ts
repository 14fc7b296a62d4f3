import { valuesOf } from '../../shared/records';
import { TimeRange } from '../../shared/charts/time-range';
import { HostTimeline, ServiceTimeline, TimelineItem } from './timeline.records';

export type TimelineType = 'Host' | 'Service';

/** The row of the object's own states, and the looks of those that are outages. */
const outageRows: Record<TimelineType, { group: number; classes: readonly string[] }> = {
  Host: { group: 5, classes: ['bg-down', 'bg-down-soft'] },
  Service: { group: 4, classes: ['bg-critical', 'bg-critical-soft'] },
};

export function outagesOf(items: readonly TimelineItem[], type: TimelineType): TimeRange[] {
  const { group, classes } = outageRows[type];
  return items
    .filter((item) => Number(item.group) === group && classes.includes(item.className))
    .map((item) => {
      const [start, end] = [item.start, item.end].map((time) => Date.parse(time) / 1000) as [number, number];
      // One that goes on has no end yet
      return { start, end: Number.isNaN(end) ? Infinity : end };
    });
}

/** The part of a window that the outages take up, in percent. */
export function outageShare(outages: readonly TimeRange[], window: TimeRange): number {
  const inside = outages.map(({ start, end }) => Math.min(end, window.end) - Math.max(start, window.start));
  const sum = inside.reduce((total, seconds) => total + Math.max(0, seconds), 0);
  return (sum / (window.end - window.start)) * 100;
}

/** Everything in one list, later ones drawn over earlier ones; undefined when the object's own states are missing. */
export function itemsOf(timeline: HostTimeline | ServiceTimeline, type: TimelineType): TimelineItem[] | undefined {
  const own = 'servicestatehistory' in timeline ? timeline.servicestatehistory : undefined;
  if (type === 'Service' && !own) return undefined;
  const { statehistory, downtimes, notifications, acknowledgements, timeranges } = timeline;
  return [own, statehistory, downtimes, notifications, acknowledgements, timeranges].flatMap(valuesOf);
}
