import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { GrafanaUserdashboardsEditComponent } from './grafana-userdashboards-edit.component';
import { GrafanaUserdashboardsViewComponent } from './grafana-userdashboards-view.component';

const controller = '/grafana_module/grafana_userdashboards';

it('shows the page of the newest chosen time, and only one of the own server', async () => {
  const screen = await openScreen(GrafanaUserdashboardsViewComponent, { inputs: { id: '7' } });
  const dashboard = { id: 7, name: 'Web shop', range: 'now%2Fd', refresh: '5m' };
  await screen.answer(`${controller}/view/7.json`, { dashboard, allowEdit: false, dashboardFoundInGrafana: true });
  const frameRequest = () => screen.page.expectRequest(`${controller}/getViewIframeUrl/7.json`);
  const frame = (iframeUrl: string) => ({ dashboardFoundInGrafana: true, iframeUrl });
  const stored = frameRequest();
  expect(stored.request.urlWithParams).toContain('from=now%252Fd&refresh=5m');
  await screen.click('Today so far');
  await screen.click('Last 24 hours');
  expect(stored.cancelled).toBe(true);
  const chosen = frameRequest();
  expect(chosen.request.params.get('from')).toBe('now-24h');
  chosen.flush(frame('/grafana/d/1?from=now-24h'));
  await screen.settle();
  expect(screen.element.querySelector('iframe')?.src).toBe('https://monitoring.test/grafana/d/1?from=now-24h');

  await screen.click('Last 24 hours');
  await screen.click('Last 30 days');
  await screen.answer(`${controller}/getViewIframeUrl/7.json`, frame('https://elsewhere.test/grafana/d/1'));
  expect(screen.element.querySelector('iframe')).toBeNull();
  expect(screen.text()).toContain('Oops! Not found.');
});

it('keeps a time that was chosen before the dashboard came', async () => {
  const screen = await openScreen(GrafanaUserdashboardsViewComponent, { inputs: { id: '7' } });
  await screen.click('Last 3 hours');
  await screen.click('Last 30 days');
  const dashboard = { id: 7, name: 'Web shop', range: 'now%2Fd', refresh: '5m' };
  await screen.answer(`${controller}/view/7.json`, { dashboard, allowEdit: false, dashboardFoundInGrafana: true });
  const { request } = screen.page.expectRequest(`${controller}/getViewIframeUrl/7.json`);
  expect(request.params.get('from')).toBe('now-30d');
  expect(screen.text('vtx-grafana-timepicker')).toContain('Last 30 days');
});

it('asks for no page of Grafana where there is no dashboard', async () => {
  const screen = await openScreen(GrafanaUserdashboardsViewComponent, { inputs: { id: '0' } });
  const dashboard = { id: 0, name: '', range: 'now-3h', refresh: '1m' };
  await screen.answer(`${controller}/view/0.json`, { dashboard, allowEdit: false, dashboardFoundInGrafana: false });
  expect(screen.text()).toContain('Oops! Not found.');
  screen.page.http.verify();
});

it('starts anew after a saved dashboard when another one is to follow', async () => {
  const screen = await openScreen(GrafanaUserdashboardsEditComponent);
  await screen.answer(`${controller}/loadContainers.json`, { containers: [], hasGrafanaConfig: false });
  expect(screen.text('vtx-alert')).toContain('No Grafana configuration found!');
  await screen.fill('Name', 'Web shop');
  await screen.click('Last 3 hours');
  await screen.click('Last 7 days');
  await screen.click('Create another');
  await screen.click('Create Grafana Dashboard');
  const record = { container_id: 0, name: 'Web shop', range: 'now-7d', refresh: '1m' };
  const sent = await screen.answer(`${controller}/add.json`, { GrafanaUserdashboard: { id: 9, ...record } });
  expect(sent).toEqual({ GrafanaUserdashboard: record });
  expect(screen.field('Name').value).toBe('');
  expect(screen.text('vtx-grafana-timepicker')).toContain('Last 3 hours');
});
