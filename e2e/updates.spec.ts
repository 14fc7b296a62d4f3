import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright/test';
import { product } from '../src/bridge/product';
import { expect, test } from './harness/fixtures';
import { installer, MakerServer } from './harness/maker-server';
import { callBridge } from './harness/page-api';

const packageKinds = ['amd64.deb', 'x86_64.rpm', 'x64.pacman', 'x86_64.AppImage', 'arm64_darwin.dmg', 'x64_darwin.dmg'];

/** The modal that offers 5.10.0, which stands above 5.9.0 in the listing. */
async function findUpdate(page: Page) {
  const files = ['5.10.0', '5.9.0'].flatMap((version) =>
    packageKinds.map((kind) => `<a href="Vantorix-Desktop_${version}_${kind}">`),
  );
  await page.getByRole('button', { name: 'User menu' }).click();
  await page.getByRole('menuitem', { name: 'Desktop settings' }).click();
  // Only now: the dashboards look for an update by themselves and would show it in between
  await page.route(product.updateListingUrl, (route) => route.fulfill({ body: files.join('\n') }));
  await page.getByRole('button', { name: 'Check for an update' }).click();
  const modal = page.getByRole('dialog', { name: 'New app version available' });
  await expect(modal).toContainText('v5.10.0 (manually)');
  return modal;
}

test('a newer version is downloaded with progress, and a file is never started where its signer can’t be told', async ({
  client,
  server,
}) => {
  const maker = await MakerServer.startFor(client);
  client.prepareProfile({ credentials: { path: server.address, apikey: server.keys.administrator, remember: true } });
  await client.start();
  const page = await client.signedIn();
  const modal = await findUpdate(page);
  await modal.getByRole('button', { name: 'Start download' }).click();
  await expect(modal).toContainText('50 %');
  maker.sendTheRest();
  await expect(modal).toContainText('Downloaded file path');
  const [name = ''] = maker.requests.map((address) => address.split('/').at(-1));
  expect(name).toContain('Vantorix-Desktop_5.10.0_');
  const file = join(client.downloads, name);
  expect(readFileSync(file).equals(installer)).toBe(true);

  await callBridge(page, 'install', file);
  const { options } = await client.see('the refusal', ({ dialogs }) => dialogs[0]);
  expect(JSON.stringify(options)).toContain("signature can't be checked");
  expect((await client.desktop()).opened).toEqual([client.downloads]);
  maker.stop();
});

test('a download that breaks off can be started again', async ({ signedIn }) => {
  const modal = await findUpdate(signedIn);
  // The maker's server can't be reached from a test
  await modal.getByRole('button', { name: 'Start download' }).click();
  await expect(modal.getByRole('alert')).toContainText('The download failed');
  await expect(modal.getByRole('button', { name: 'Start download' })).toBeEnabled();
});
