import type { ListAnswer } from '../shared/lists/lists.records';

/** Times are wall times of the user's time zone: "2025-03-07T10:15". */
export interface ChangeCalendarEvent {
  /** Absent in a new event. */
  id?: number;
  title: string;
  /** BB-code. */
  description: string;
  start: string;
  end: string;
  changecalendar_id: number;
}

export interface ChangeCalendar {
  id?: number;
  name: string;
  description: string;
  /** "#" and six hexadecimal digits. */
  colour: string;
  /** 0: none is chosen. */
  container_id: number;
}

export interface StoredChangeCalendar extends ChangeCalendar {
  id: number;
  changecalendar_events: ChangeCalendarEvent[];
}

/** What a calendar draws of an event. */
export interface CalendarViewEvent {
  originId: number;
  title: string;
  start: string;
  end: string;
  default_holiday: false;
  className: '';
  /** Where events of several calendars stand together. */
  colour?: string;
}

/** Whatever else the server sends goes back to it with a save. */
export interface ChangeCalendarEditAnswer {
  changeCalendar: StoredChangeCalendar;
}

export interface ChangeCalendarEdit extends ChangeCalendarEditAnswer {
  events: CalendarViewEvent[];
}

export interface ChangeCalendarRow {
  id: number;
  name: string;
  description: string;
  allowEdit: boolean;
}

export interface ChangeCalendarsAnswer extends ListAnswer {
  all_changecalendars: ChangeCalendarRow[];
}
