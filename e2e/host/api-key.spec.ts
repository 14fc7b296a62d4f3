import { readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from '../harness/fixtures';
import { callBridge } from '../harness/page-api';

const key = '5a1f0c7d9e3b48268f4d2b7c6a5e9012';

test('the key is kept for the next start, but in no file in plain text', async ({ client }) => {
  await client.start();
  const credentials = { path: 'http://127.0.0.1:9', apikey: key, remember: true };
  await callBridge(await client.page(), 'setStore', JSON.stringify({ credentials }));
  await client.quit();

  const files = readdirSync(client.folder, { recursive: true }).map((name) => join(client.folder, String(name)));
  const contents = files
    .filter((file) => statSync(file, { throwIfNoEntry: false })?.isFile())
    .map((file) => readFileSync(file));
  const forms = [Buffer.from(key), Buffer.from(key, 'utf16le'), Buffer.from(Buffer.from(key).toString('base64'))];
  expect(contents.length).toBeGreaterThan(5);
  expect(contents.filter((content) => forms.some((form) => content.includes(form)))).toEqual([]);

  await client.start();
  expect(await callBridge(await client.page(), 'getSettings')).toMatchObject({ credentials });
});

test('without a keyring, whoever wants to be remembered reads how long the key holds', async ({ client, server }) => {
  // The folder of the stand-in's keyring can't be made
  writeFileSync(join(client.folder, 'data'), '');
  await client.start();
  const page = await client.page();
  await page.getByLabel('Server').fill(server.address);
  await page.getByLabel('Api-key').fill(server.keys.administrator);
  await page.getByLabel('Remember me').check();
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page.getByText('can’t store the API key. It holds until the client ends.')).toBeVisible();
  expect(client.output).not.toContain(server.keys.administrator);
});
