import { expect, it } from 'vitest';
import { replaceTemplate } from '../../testing/replace-template';
import { openScreen } from '../../testing/screen';
import { OrganizationalChartsViewerComponent } from '../viewer/organizational-charts-viewer';
import { OrganizationalChartsBrowserViewComponent } from './organizational-charts-browser-view.component';

it('shows no chart of the former container where those of the next one fail to come', async () => {
  // The canvas needs a real window
  replaceTemplate(OrganizationalChartsViewerComponent);
  const charts = '/organizationalCharts/loadOrganizationalChartsByContainerId';
  const organizationalChart = { id: 5, name: 'Sites', organizational_chart_nodes: [] };
  const screen = await openScreen(OrganizationalChartsBrowserViewComponent, {
    inputs: { containerId: '3' },
    answers: {
      [`${charts}/3.json`]: { organizationalCharts: [{ key: 5, value: 'Sites' }] },
      '/organizationalCharts/loadOrganizationalChartById/5.json': { organizationalChart, containers: [] },
    },
  });
  const names = () => [...screen.element.querySelectorAll('h2')].map(({ textContent }) => textContent.trim());
  expect(names()).toContain('Sites');
  await screen.change({ containerId: '4' });
  expect(names()).toContain('Sites');
  await screen.answer(`${charts}/4.json`, {}, 500);
  expect(names()).toEqual([]);
});
