import { expect, test } from '../harness/fixtures';

test('links to other places leave the front end where it is and open in the desktop’s browser', async ({
  client,
  server,
}) => {
  await client.start();
  const page = await client.page();
  await page.waitForURL(/#\/users\/login/);
  const before = page.url();

  await page.evaluate((address) => window.open(`${address}/window`), server.address);
  await page.evaluate((address) => (location.href = `${address}/link`), server.address);
  await client.see('the opened link', ({ opened }) => opened.find((address) => address === `${server.address}/link`));
  expect(page.url()).toBe(before);
  expect(await server.log()).toEqual([]);
  expect((await client.desktop()).windows).toHaveLength(1);
  expect(client.output).toContain(`Blocked new window: ${server.address}/window`);
});
