import { expect, it } from 'vitest';
import { weeksOf } from './month';

const week = (...days: number[]) => days.map((day) => ({ day }));

it('tells the days of a month from those of its neighbours with the same numbers', () => {
  const weeks = weeksOf({
    1: week(30, 31, 1, 2, 3, 4, 5),
    5: week(27, 28, 29, 30, 31, 1, 2),
  });
  const own = weeks.flat().filter(({ isInMonth }) => isInMonth);
  expect(own.map(({ day }) => day)).toEqual([1, 2, 3, 4, 5, 27, 28, 29, 30, 31]);
  expect(weeksOf([week(1, 2)]).flat()).toEqual([
    { day: 1, isInMonth: true },
    { day: 2, isInMonth: true },
  ]);
  const weekend = [5, 6, 7].map((weekday) => ({ day: weekday, weekday }));
  expect(weeksOf([weekend])[0]?.map((day) => day.weekend)).toEqual([undefined, 'saturday', 'sunday']);
});
