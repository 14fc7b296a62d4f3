import { valuesOf } from '../../../shared/records';

export interface CalendarDay {
  day: number;
}

type ListOrRecord<Value> = readonly Value[] | Readonly<Record<string, Value>>;
export type CalendarWeeks = ListOrRecord<ListOrRecord<CalendarDay>>;

export interface MonthDay {
  day: number;
  isInMonth: boolean;
}

/** The first and last week also hold days of the neighbouring months: the month begins at its 1st and ends before the next. */
export function weeksOf(weeks: CalendarWeeks | undefined): MonthDay[][] {
  let begun = 0;
  return valuesOf(weeks).map((week) =>
    valuesOf(week).map(({ day }) => {
      if (Number(day) === 1) begun++;
      return { day: Number(day), isInMonth: begun === 1 };
    }),
  );
}
