import { expect, test } from '../harness/fixtures';

test('a new switch: its 48 interfaces are found, twelve are chosen, and their services wait for the next export', async ({
  server,
  signedIn: page,
}) => {
  const { all_hosts } = (await server.read('/hosts/index.json?filter[Hosts.name]=-sw-01&limit=1')) as {
    all_hosts: { Host: { id: number; name: string } }[];
  };
  const { id, name } = all_hosts[0]!.Host;
  await page.evaluate(() => (location.hash = '#/wizards/index'));
  await page.getByLabel('Host', { exact: true }).fill(name);
  await page.getByRole('option', { name }).click();
  await page.getByRole('button', { name: 'Network Basic' }).click();
  await page.waitForURL(new RegExp(`networkbasic/${id}$`));
  await page.getByRole('button', { name: 'Run SNMP discovery' }).click();
  await expect(page.getByText('This field cannot be left empty')).toBeVisible();
  await page.getByLabel('Community').fill('office');
  await page.getByRole('button', { name: 'Run SNMP discovery' }).click();

  const interfaces = page.locator('vtx-wizards-dynamicfields', { hasText: 'SNMP Interfaces' });
  await expect(interfaces.getByText('48 of 48 services will be created')).toBeVisible();
  const all = interfaces.getByLabel('Toggle checkboxes');
  await all.check();
  await all.uncheck();
  // A box that still shows its former tick would be taken for ticked
  await expect(interfaces.getByText('0 of 48 services will be created')).toBeVisible();
  for (let port = 1; port <= 12; port++) {
    await interfaces.getByLabel(`GigabitEthernet1/0/${port}`, { exact: true }).check();
  }
  await expect(interfaces.getByText('12 of 48 services will be created')).toBeVisible();
  const services = page.locator('vtx-wizards-dynamicfields', { hasText: 'SNMP services' });
  await services.getByLabel('Toggle checkboxes').check();
  await services.getByLabel('Toggle checkboxes').uncheck();
  await services.getByLabel('Filter by service name').press('Enter');
  expect(await server.log('/nwc_module/wizards/networkbasic.json')).toEqual([]);
  await page.getByRole('button', { name: 'Next' }).click();

  await page.waitForURL(/#\/services\/notMonitored/);
  await expect(page.getByText('Data saved successfully')).toBeVisible();
  const created = page.locator('.row-line', { hasText: 'GigabitEthernet1/0/' });
  await expect(created).toHaveCount(12);
  expect(await server.log('/nwc_module/wizards/networkbasic.json')).toHaveLength(1);
  await expect(page.getByText(name).first()).toBeVisible();
});
