import { test } from '../harness/fixtures';
test('dbg', async ({ client }) => {
  await client.start();
  const page = await client.page();
  console.log(page.url());
  await page.waitForTimeout(3000);
  console.log(page.url(), (await client.desktop()).windows[0]?.url);
  await page.screenshot({ path: 'artifacts/dbg.png' });
});
