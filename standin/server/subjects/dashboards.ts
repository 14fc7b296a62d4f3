import type { Subject } from '../router';
import { textIn, type Call } from '../rules/call';

interface Widget {
  id: number;
  dashboard_tab_id: number;
  type_id: number;
  col: number;
  row: number;
  width: number;
  height: number;
  title: string;
  color: string;
  icon: string;
}

const widget = (
  id: number,
  type_id: number,
  [col, row, width, height]: [number, number, number, number],
  title: string,
  icon: string,
): Widget => ({ id, dashboard_tab_id: 1, type_id, col, row, width, height, title, color: 'widget-default', icon });

function dateDetails({ user, world }: Call): object {
  const now = new Date(world.clock.now() * 1000);
  const part = (options: Intl.DateTimeFormatOptions): string =>
    new Intl.DateTimeFormat('en-GB', { ...options, timeZone: user.timezone }).format(now);
  return {
    monthName: part({ month: 'long' }),
    dayNumber: part({ day: 'numeric' }),
    weekday: part({ weekday: 'long' }),
  };
}

function weeks(now: number): { day: number }[][] {
  const today = new Date(now * 1000);
  const first = new Date(Date.UTC(today.getUTCFullYear(), today.getUTCMonth(), 1));
  const start = first.getTime() - ((first.getUTCDay() + 6) % 7) * 86_400_000;
  return Array.from({ length: 5 }, (_week, row) =>
    Array.from({ length: 7 }, (_day, column) => ({
      day: new Date(start + (row * 7 + column) * 86_400_000).getUTCDate(),
    })),
  );
}

/** The first screen after the sign-in: tabs, their widgets, and each widget's settings. */
export const dashboards: Subject = {
  answers: () => {
    const widgets = [
      widget(1, 1, [0, 0, 6, 7], 'Welcome', 'fa-solid fa-comment'),
      widget(3, 13, [0, 7, 6, 8], 'Notice', 'fa-solid fa-note-sticky'),
      widget(4, 24, [6, 7, 6, 8], 'Calendar', 'fa-solid fa-calendar'),
      widget(5, 18, [0, 15, 12, 8], 'Website', 'fa-solid fa-globe'),
      widget(2, 23, [6, 0, 6, 7], 'Today', 'fa-solid fa-calendar-day'),
    ];
    let url = '';
    let note = '**Night shift:** the freezer in hall 3 is being repaired until Friday.';
    return {
      'dashboards/noticeWidget': ({ method, body }) => {
        if (method === 'POST') note = textIn(body, 'note');
        return { config: { note }, htmlContent: `<p>${note.replace(/\*\*(.+?)\*\*/g, '<strong>$1</strong>')}</p>` };
      },
      'dashboards/index': () => ({
        tabs: [{ id: 1, name: 'Default', locked: false, isOwner: true, shared: false, pinned: false }],
        tabRotationInterval: 0,
        widgets: widgets.map(({ type_id, title, icon }) => ({ type_id, title, icon })),
      }),
      'dashboards/getWidgetsForTab': () => ({ widgets: { Widget: widgets } }),
      'dashboards/welcomeWidget': ({ user }) => ({
        user_fullname: `${user.firstname} ${user.lastname}`,
        userImage: '',
        user_timezone: user.timezone,
        server_timezone: 'Europe/Berlin',
        VANTORIX_VERSION: '5.9.0',
      }),
      'dashboards/websiteWidget': ({ method, body }) => {
        if (method === 'POST') url = textIn(body, 'url');
        return { url };
      },
      'dashboards/calendarWidget': (call) => ({
        dateDetails: {
          ...dateDetails(call),
          weekdayNames: ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'],
          days: weeks(call.world.clock.now()),
        },
      }),
      'dashboards/todayWidget': (call) => ({ dateDetails: dateDetails(call) }),
    };
  },
};
