import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from '../harness/fixtures';

test('a page that crashes comes back signed in; one that keeps crashing asks what to do', async ({
  client,
  server,
  signedIn: _page,
}) => {
  const signIns = async () => (await server.log('/profile/edit')).length;
  const before = await signIns();
  await client.act('crashPage', { id: 1 });
  await expect.poll(signIns).toBeGreaterThan(before);

  const crashAgain = async () => {
    await client.act('crashPage', { id: 1 });
    return (await client.desktop()).dialogs.length;
  };
  // Each time the page has to come back first
  await expect.poll(crashAgain, { timeout: 90_000 }).toBe(1);
  const id = (await client.desktop()).dialogs[0]?.id ?? 0;
  await client.act('answerDialog', { id, response: 1 });
  await client.ended();
});

test('a broken icon of the administrator takes nothing away, and the window keeps its title', async ({
  client,
  signedIn,
}) => {
  const title = 'Vantorix-Desktop - v5.9.0';
  await client.see('the tray icon', ({ tray }) => tray);
  await signedIn.evaluate(() => (document.title = 'Another title'));
  await client.quit();

  mkdirSync(join(client.userData, 'customAssets'));
  writeFileSync(join(client.userData, 'customAssets', 'favicon.png'), 'no picture');
  await client.start();
  const tray = await client.see('the tray icon', (desktop) => desktop.tray);
  expect(tray.icon).toMatch(/static.favicon\.png$/);
  expect((await client.desktop()).windows[0]?.title).toBe(title);
});
