import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { CustomalertRulesHistoryOverviewComponent } from './customalert-rules-history.component';
import { distributionChart, hoveredDay } from './distribution-chart';

it('stacks the states of a day although one of them has no count, and says only what was counted', () => {
  // Midnight in Tokyo, where it is a day later than on this desktop
  const day = Date.UTC(2026, 2, 8, 15) / 1000;
  const data = { [day + 86_400]: { 0: 2, 3: 1 }, [day]: { 0: 5, 1: 4 } };
  const { series } = distributionChart(
    { data, total: { 0: 7 } },
    ['09.03.2026', '10.03.2026'],
    (text) => text,
    'Asia/Tokyo',
  );
  const points = (series as { name: string; data: [number, number | null][] }[]).map((bar) => bar.data);
  expect(points.map((bar) => bar.map(([, count]) => count))).toEqual([
    [5, 2],
    [4, null],
    [null, null],
    [null, 1],
  ]);
  const hovered = [
    { seriesName: 'New', value: points[0]![1]! },
    { seriesName: 'In Progress', value: points[1]![1]! },
  ];
  expect(hoveredDay(hovered).textContent).toBe('10.03.2026 New: 2');
});

it('asks one question for the shown tab, with the filter of both', async () => {
  const history = '/customalert_module/customalert_rules/history.json';
  const distribution = '/customalert_module/customalert_rules/statusDistribution.json';
  const screen = await openScreen(CustomalertRulesHistoryOverviewComponent, {
    permissions: ['customalertmodule.customalertrules.index'],
    answers: { [history]: { customalertStatehistory: [] } },
  });
  screen.component['list'].setFilter({ 'filter[Hosts.name]': 'db' });
  await screen.click('Daily Alert Status Distribution');
  screen.page.http.expectNone(({ url }) => url.endsWith(history));
  const request = screen.page.expectRequest(distribution);
  expect(request.request.params.get('filter[Hosts.name]')).toBe('db');
  request.flush({ customalertStateOverview: { data: {}, total: {} } });
  await screen.settle();
  expect(screen.element.querySelector('vtx-chart')).not.toBeNull();
});
