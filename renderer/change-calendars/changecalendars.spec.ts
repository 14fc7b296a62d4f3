import { describe, expect, it } from 'vitest';
import { drawnEvents } from './calendar/calendar-options';
import { calendarColour, stripZone, viewEventOf } from './changecalendars.rules';

describe('the times and colours of change calendars', () => {
  it.each([
    ['2025-03-07 10:15:00+01:00', '2025-03-07T10:15:00'],
    ['2025-03-01 10:00', '2025-03-01T10:00'],
    [' 2025-03-01T10:00:00.250Z', '2025-03-01T10:00:00.250'],
  ])('keeps the wall time of %s', (text, wallTime) => expect(stripZone(text)).toBe(wallTime));

  it('refuses what is no time, and draws the other events', () => {
    expect(() => stripZone('7 March')).toThrow('Not a valid ISO-8601 timestamp: "7 March"');
    const event = { title: 'A', description: '', end: '', changecalendar_id: 1 };
    const events = [
      { ...event, id: 1, start: 'soon' },
      { ...event, id: 2, start: '2025-03-01T10:00:00+01:00' },
    ];
    expect(drawnEvents(events.map(viewEventOf), '#12ab34')).toEqual([
      { id: '2', originId: 2, title: 'A', color: '#12ab34', start: '2025-03-01T10:00:00' },
    ]);
  });

  it('takes nothing but a colour as a colour', () => {
    expect(['#1f6feb', '', 'red;background:url(x)', null].map(calendarColour)).toEqual([
      '#1f6feb',
      '#FF0000',
      '#FF0000',
      '#FF0000',
    ]);
  });
});
