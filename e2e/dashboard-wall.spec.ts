import { expect, test } from './harness/fixtures';
import type { SampleServer } from './harness/server';

// What the server shows changes by the test alone
test.use({ serverParameters: ['--freeze', '1798600000'] });

async function ask<Answer>(server: SampleServer, path: string, body?: object): Promise<Answer> {
  const answer = await fetch(`${server.address}${path}`, {
    headers: { Authorization: `X-VTX-API ${server.keys.administrator}`, 'Content-Type': 'application/json' },
    ...(body ? { method: 'POST', body: JSON.stringify(body) } : {}),
  });
  return (await answer.json()) as Answer;
}

/** A tab with a widget of each type. */
async function placeAllTypes(server: SampleServer, name: string): Promise<number> {
  const { widgets } = await ask<{ widgets: { type_id: number }[] }>(server, '/dashboards/index.json');
  const created = await ask<{ DashboardTab: { DashboardTab: { id: number } } }>(server, '/dashboards/addNewTab.json', {
    DashboardTab: { name },
  });
  for (const { type_id } of widgets)
    await ask(server, '/dashboards/addWidgetToTab.json', {
      Widget: { dashboard_tab_id: created.DashboardTab.DashboardTab.id, typeId: type_id },
    });
  return widgets.length;
}

const lists = [
  '/dashboards/hostsStatusListWidget.json',
  '/dashboards/servicesStatusListWidget.json',
  '/dashboards/delayedPassiveHostsWidget.json',
  '/dashboards/delayedPassiveServicesWidget.json',
  '/dashboards/hostsDowntimeWidget.json',
  '/dashboards/servicesDowntimeWidget.json',
  '/dashboards/hostsTopAlertsWidget.json',
  '/dashboards/servicesTopAlertsWidget.json',
  '/automaps/automapWidget.json',
];
const ownIntervals = [
  '/organizationalCharts/organizationalchartWidget.json',
  '/statuspagegroups/statuspagegroupWidget.json',
];
/** Texts of users and choices of what is shown: whoever adds a type here answers for it. */
const askedOnce = [
  ...lists,
  ...ownIntervals,
  '/dashboards/noticeWidget.json',
  '/dashboards/websiteWidget.json',
  '/eventcorrelation_module/eventcorrelations/evcWidget.json',
  '/grafana_module/grafana_configuration/grafanaWidget.json',
  '/grafana_module/grafana_userdashboards/grafanaWidget.json',
  '/map_module/mapeditors/mapWidget.json',
  '/map_module/mapeditors/view/2.json',
];

/** What the widgets of the tab have asked for. */
async function asked(server: SampleServer): Promise<Set<string>> {
  const paths = (await server.log()).map(({ path }) => path);
  return new Set(paths.filter((path) => path.endsWith('.json') && !path.startsWith('/dashboards/getWidgetsForTab')));
}

test('twelve hosts go down while all lists stand still: a minute later each number and list says so', async ({
  signedIn: page,
  server,
}) => {
  const set = async (path: string, changes: object): Promise<void> => {
    const { config } = (await server.read(path)) as { config: object };
    await server.switch({ path, body: { config: { ...config, ...changes } } });
  };
  for (const [index, path] of lists.entries())
    await set(path, { useScroll: false, scroll_interval: index % 2 === 0 ? 0 : 30_000 });
  for (const path of ownIntervals) await set(path, { refresh_key: 60 });
  const count = await placeAllTypes(server, 'Night');

  await page.clock.install();
  await page.reload();
  await expect(page.getByRole('group', { name: 'Hosts with problems' })).toContainText('fra-');
  await server.control('forget');
  await page.getByRole('button', { name: 'Night' }).click();
  await expect(page.locator('vtx-widget-container')).toHaveCount(count);
  const card = (title: string) => page.getByRole('group', { name: title, exact: true });
  await expect(card('Host status overview')).toContainText('10');
  await expect(card('Organizational chart')).toContainText('Nordwind');
  await page.clock.runFor(1000);
  await expect(page.locator('vtx-widget-container .front > vtx-loaded-notice')).toHaveCount(0);
  const before = await asked(server);

  const { all_hosts } = await ask<{ all_hosts: { Host: { name: string } }[] }>(
    server,
    '/hosts/index.json?scroll=false&limit=12&filter[Hosts.name]=dub-&filter[Hoststatus.current_state][]=up',
  );
  expect(all_hosts).toHaveLength(12);
  for (const { Host } of all_hosts) await server.control('state', { object: Host.name, state: 1 });
  await server.control('advance', { seconds: 60 });
  await server.control('forget');
  for (let step = 0; step < 6; step++) await page.clock.runFor(10_000);

  for (const title of ['Host status overview', 'Hosts pie chart', 'Hosts pie chart 180', 'Tactical overview for hosts'])
    await expect(card(title)).toContainText(/22\s*Down/);
  await expect(card('Host operations summary')).toContainText(/Down\s*22/);
  for (const title of ['Hosts status list', 'Hosts status list extended', 'Parent outages'])
    await expect(card(title)).toContainText(all_hosts[0]!.Host.name);
  await expect
    .poll(async () => {
      const after = await asked(server);
      return [...before].filter((path) => !after.has(path) && !askedOnce.includes(path));
    })
    .toEqual([]);
  const counts = await server.log('/angular/statuscount');
  expect(
    counts.some(({ query }) => Object.keys(query).some((key) => key.startsWith('containerIds'))),
    'the cards of an organisational chart',
  ).toBe(true);
});

test('the first dashboard of the day fits its cards, on a laptop and on a wall', async ({ signedIn: page }) => {
  for (const [width, height] of [
    [1280, 800],
    [1920, 1080],
    [2560, 1440],
  ] as const) {
    await page.setViewportSize({ width, height });
    for (const tab of ['Problems', 'Wall']) {
      await page.getByRole('button', { name: tab, exact: true }).click();
      await expect(page.locator('vtx-widget-container').filter({ hasText: /\d/ })).toHaveCount(tab === 'Wall' ? 7 : 5);
      const scrolled = (): Promise<string[]> =>
        page.locator('vtx-widget-container *').evaluateAll((parts) =>
          parts
            .filter((part) => /auto|scroll/.test(getComputedStyle(part).overflowY))
            .filter((part) => part.scrollHeight > part.clientHeight || part.scrollWidth > part.clientWidth)
            .map((part) => `${part.closest('vtx-widget-container')!.ariaLabel}: ${part.className}`),
        );
      await expect.poll(scrolled, `${tab} at ${width} × ${height}`).toEqual([]);
    }
  }
});
