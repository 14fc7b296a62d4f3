import { marker } from '../../shared/translation/marker';

export interface TimeRange {
  start: string;
  end: string;
}

export interface TimeperiodDetails {
  name: string;
  /** Day 1 is Monday, 7 is Sunday. */
  timeperiod_timeranges: readonly (TimeRange & { day: number })[];
}

export const dayNames = [
  marker('Monday'),
  marker('Tuesday'),
  marker('Wednesday'),
  marker('Thursday'),
  marker('Friday'),
  marker('Saturday'),
  marker('Sunday'),
] as const;

/** One list of ranges for each day, Monday first. */
export const weekOf = (ranges: TimeperiodDetails['timeperiod_timeranges']): TimeRange[][] =>
  dayNames.map((_, index) =>
    ranges.filter(({ day }) => Number(day) === index + 1).map(({ start, end }) => ({ start, end })),
  );
