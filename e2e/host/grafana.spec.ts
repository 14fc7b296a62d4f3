import { once } from 'node:events';
import { createServer, type IncomingHttpHeaders, type Server } from 'node:http';
import { expect, test } from '../harness/fixtures';
import { callBridge } from '../harness/page-api';

interface GrafanaServer {
  address: string;
  server: Server;
  headers: IncomingHttpHeaders[];
}

async function listen(port: number): Promise<GrafanaServer> {
  const headers: IncomingHttpHeaders[] = [];
  const server = createServer((request, response) => {
    headers.push(request.headers);
    response.setHeader('X-Frame-Options', 'DENY');
    response.setHeader('Content-Type', 'text/html');
    response.end('<p>Grafana</p><img src="/grafana/panel.png">');
  });
  server.listen(port, '127.0.0.1');
  await once(server, 'listening');
  return { address: `http://127.0.0.1:${port}`, server, headers };
}

/** Two servers, the address of the second beginning with the whole address of the first. */
async function listenAlike(): Promise<[GrafanaServer, GrafanaServer]> {
  // Browsers refuse some ports below these
  for (let port = 5100 + Math.floor(Math.random() * 800); ; port++) {
    const first = await listen(port).catch(() => undefined);
    if (!first) continue;
    const second = await listen(port * 10 + 1).catch(() => undefined);
    if (second) return [first, second];
    first.server.close();
  }
}

test('a Grafana frame of the configured server gets the key and is shown, one of another gets neither', async ({
  client,
}) => {
  const [configured, other] = await listenAlike();
  client.prepareProfile({ credentials: { path: configured.address, remember: false } });
  await client.start();
  const page = await client.page();
  await callBridge(page, 'provideAuth', 'X-VTX-API secret');
  const show = async (address: string) => {
    await page.evaluate((source) => {
      const element = document.createElement('iframe');
      element.src = source;
      document.body.append(element);
    }, `${address}/grafana/d/1`);
  };

  await show(configured.address);
  await expect(page.frameLocator('iframe >> nth=0').getByText('Grafana')).toBeVisible();
  // The page and the picture that it asks for itself
  await expect
    .poll(() => configured.headers.map((headers) => headers.authorization))
    .toEqual(['X-VTX-API secret', 'X-VTX-API secret']);

  await show(other.address);
  await expect.poll(() => other.headers.length).toBe(1);
  expect(other.headers[0]?.authorization).toBeUndefined();
  await expect(page.frameLocator('iframe >> nth=1').getByText('Grafana')).toHaveCount(0);
  configured.server.close();
  other.server.close();
});
