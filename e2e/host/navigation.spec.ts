import { expect, test } from '../harness/fixtures';

test('no link replaces the front end or opens a window', async ({ client }) => {
  await client.start();
  const page = await client.page();
  await page.waitForURL(/users\/login/);
  const address = page.url();
  await page.evaluate(() => {
    window.open('https://foreign.example/window');
    location.href = 'https://foreign.example/page';
  });
  await client.see('the page in the browser', ({ opened }) => opened.find((opened) => opened.endsWith('/page')));
  expect(page.url()).toBe(address);
  const { windows, opened } = await client.desktop();
  expect(windows).toHaveLength(1);
  expect(opened).toEqual(['https://foreign.example/page']);
  expect(client.output).toContain('Blocked new window: https://foreign.example/window');
});
