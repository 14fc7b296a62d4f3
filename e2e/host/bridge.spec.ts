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
