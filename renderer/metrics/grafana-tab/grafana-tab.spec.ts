import { signal } from '@angular/core';
import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { GrafanaTabComponent } from './grafana-tab.component';

it('says that the page for a newly chosen time could not be loaded, and asks again', async () => {
  const path = '/hosts/loadGrafanaIframeUrl/.json';
  const answer = { GrafanaDashboardExists: true, iframeUrl: '/grafana/d/1' };
  const time = signal({ timerange: 'now-3h', autorefresh: '1m' });
  const screen = await openScreen(GrafanaTabComponent, { inputs: { hostId: 1, time }, answers: { [path]: answer } });
  expect(screen.element.querySelector('iframe')?.src).toBe('https://monitoring.test/grafana/d/1');
  await screen.click('Last 3 hours');
  await screen.click('Last 24 hours');
  await screen.answer(path, null, 500);
  expect(screen.element.querySelector('iframe')).toBeNull();
  expect(screen.text('[role=alert]')).toContain('The data could not be loaded.');
  await screen.click('Try again');
  await screen.answer(path, answer);
  expect(screen.element.querySelector('iframe')).not.toBeNull();
});
