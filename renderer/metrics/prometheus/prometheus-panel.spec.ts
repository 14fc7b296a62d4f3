import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { PrometheusServiceBrowserComponent } from './prometheus-panel';

const path = '/prometheus_module/PrometheusQuery/browser_directive/7.json';
const rule = { host_id: 12, promql: 'rate(errors[5m])', unit: '/s' };
const samples = [1, 2, 3, 4, 5].map((core) => ({ metric: { __name__: 'errors', core: `${core}` }, value: [0, '1'] }));

it('shows the first series of a query, and all on demand, also after the service has loaded again', async () => {
  const screen = await openScreen(PrometheusServiceBrowserComponent, {
    inputs: { serviceId: 7 },
    answers: { [path]: { alertRule: rule, metricValue: { data: { result: samples } } } },
  });
  expect(screen.rows()).toHaveLength(5);
  await screen.click('Show all');
  await screen.change({ lastUpdated: 1 });
  await screen.answer(path, { alertRule: rule, metricValue: { data: { result: samples } } });
  expect(screen.rows().map(([name]) => name)).toContain('errors{core="5"}');
});

it.each([
  ['Prometheus gave no result', { alertRule: rule, metricValue: [] }, 'PromQL rate(errors[5m]) Metric count 0'],
  ['the rule is gone', { alertRule: null, metricValue: null }, 'PromQL Metric count 0'],
])('shows what there is when %s', async (_, answer, said) => {
  const screen = await openScreen(PrometheusServiceBrowserComponent, {
    inputs: { serviceId: 7 },
    answers: { [path]: answer },
  });
  expect(screen.text('dt, dd')).toBe(said);
});
