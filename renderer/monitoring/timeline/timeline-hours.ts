import { isSameRange, isSet, TimeRange } from '../../shared/charts/time-range';

/** The hours of a timeline, and who has chosen them. */
export interface TimelineHours extends TimeRange {
  /** The user is still on the way there, and the page hears of it on arrival. The clock goes on to the newest. */
  readonly by: 'user' | 'page' | 'clock';
  readonly known: TimeRange;
  /** The page was loaded again since. */
  readonly isOld: boolean;
  /** The last moment that there is. */
  readonly latest: number;
}

const none: TimeRange = { start: 0, end: 0 };
export const firstHours: TimelineHours = { ...none, by: 'clock', known: none, isOld: true, latest: 0 };

/** Rounding moves an end by up to a second. */
export const isKnown = ({ start, end, known }: TimelineHours): boolean =>
  isSet(known) && start > known.start - 1 && end < known.end + 1;

/** Who looks at the newest hours sees them go on; who has gone back to others stays there. */
export const loadedAgain = (hours: TimelineHours): TimelineHours => ({
  ...hours,
  by: hours.by === 'page' && hours.end >= hours.latest - 1 ? 'clock' : hours.by,
  isOld: true,
});

/** What to ask the server for, if anything. */
export function missingOf(hours: TimelineHours): TimeRange | undefined {
  const { start, end, by, known, isOld } = hours;
  // The server chooses the newest
  if (by === 'clock') return { start: -1, end: -1 };
  const isThere = by === 'user' ? start > known.start && end < known.end : isKnown(hours);
  return isThere && !isOld ? undefined : { start, end };
}

export function answered(hours: TimelineHours, asked: TimeRange, told: TimeRange): TimelineHours {
  const now = { ...hours, known: isSet(asked) ? asked : told, isOld: false };
  // Who has moved on since is still on the way
  if (hours.by !== 'clock') return isSameRange(hours, asked) ? { ...now, by: 'page' } : now;
  const start = isSet(hours) ? hours.start + told.end - hours.end : told.start;
  return { ...now, start, end: told.end, by: 'page', latest: Math.max(hours.latest, told.end) };
}
