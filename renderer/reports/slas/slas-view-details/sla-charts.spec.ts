import { expect, it } from 'vitest';
import { availabilityPie, barColour, cutName, worstHostsBar } from './sla-charts';

const same = (text: string): string => text;

it('shows the achieved availability as it is, and its slices with three decimals', () => {
  const { title, series } = availabilityPie(99.98765, same);
  expect(title).toMatchObject({ text: 'Availability 99.98765 %' });
  expect(series).toMatchObject([
    {
      data: [
        { name: 'Outage', value: 0.012 },
        { name: 'Uptime', value: 99.988 },
      ],
    },
  ]);
});

it.each([
  [94.9, 97, '#CC0000'],
  [95, 97, '#ffbb33'],
  [96.9, 97, '#ffbb33'],
  [97, 97, '#00C851'],
  [95, 0, '#00C851'],
  [undefined, 97, '#000000'],
])('%s with a warning below %s is %s', (value, warning_threshold, colour) => {
  expect(barColour(value, { minimal_availability: 95, warning_threshold })).toBe(colour);
});

it('has ten places for the worst hosts, and a line for each threshold that is set', () => {
  const top10 = [{ name: 'a-host-with-a-long-name-x', determined_availability: 90 }];
  const chart = worstHostsBar({ minimal_availability: 95, warning_threshold: 0, hostsOverview: { top10 } }, same);
  expect(chart.xAxis).toMatchObject({ data: ['a-host-with-a-long-name-x', ...Array<string>(9).fill('')] });
  expect(chart.series).toMatchObject([{ data: { length: 10 }, markLine: { data: [{ yAxis: 95 }] } }]);
  expect(cutName('a-host-with-a-long-name-x')).toBe('a-host-with-a-long-n...');
});
