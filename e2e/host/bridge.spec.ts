import { operationNames } from '../../src/bridge/operations';
import { expect, test } from '../harness/fixtures';

test('the front end gets the bridge with exactly the known operations, frames get none', async ({ client, server }) => {
  await client.start();
  const page = await client.page();
  const operations = [...operationNames('request'), ...operationNames('message'), ...operationNames('subscription')];
  const members = await page.evaluate(() => Object.keys((window as unknown as { desktopApi: object }).desktopApi));
  expect(members.sort()).toEqual(['key', ...operations].sort());

  for (const address of ['about:blank', `${server.address}/`]) {
    const frame = await page.evaluateHandle((source) => {
      const element = document.createElement('iframe');
      element.src = source;
      return document.body.appendChild(element);
    }, address);
    const content = await frame.asElement()?.contentFrame();
    await content?.waitForURL(address);
    expect(await content?.evaluate(() => 'desktopApi' in window), address).toBe(false);
  }
});

test('the page with the bridge runs no script but its own, however one gets into it', async ({ client, server }) => {
  await client.start();
  const page = await client.page();
  await page.waitForURL(/#\/users\/login/);
  const ran = await page.evaluate(async (address) => {
    const place = document.body.appendChild(document.createElement('div'));
    place.innerHTML = '<img src="data:," onerror="window.ran = true">';
    place.append(Object.assign(document.createElement('script'), { text: 'window.ran = true' }));
    const foreign = Object.assign(document.createElement('script'), { src: `${address}/ran.js` });
    place.append(foreign);
    await new Promise((resolve) => (foreign.onerror = foreign.onload = resolve));
    return 'ran' in window;
  }, server.address);
  expect(ran).toBe(false);
  expect(await server.log('/ran.js')).toEqual([]);
});
