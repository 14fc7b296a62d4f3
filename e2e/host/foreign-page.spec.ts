import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Frame, Page } from 'playwright/test';
import { expect, test as base } from '../harness/fixtures';
import { ForeignServer } from '../harness/foreign-server';
import { SampleServer } from '../harness/server';

const foreignPage = '<h1>Weather</h1><button>Reload</button>';

const test = base.extend<{ foreign: ForeignServer; frame: Frame }>({
  foreign: async ({}, use) => {
    const foreign = await ForeignServer.start(foreignPage);
    await use(foreign);
    foreign.stop();
  },
  frame: async ({ signedIn: page, foreign }, use) => await use(await frameIn(page, foreign)),
});

const show = async (page: Page, address: string) =>
  await page
    .locator('vtx-iframe iframe')
    .evaluate((element, source) => ((element as HTMLIFrameElement).src = source), address);

/** The foreign page in the front end's own frame element, with the rights that every framed page has. */
async function frameIn(page: Page, foreign: ForeignServer): Promise<Frame> {
  await page.evaluate(() => (location.hash = '#/hosts/browser/1'));
  await page.getByRole('tab', { name: 'Grafana' }).click();
  const content = page.frameLocator('vtx-iframe iframe');
  await content.getByText('Signed in as').waitFor();
  await show(page, `${foreign.address}/`);
  await content.getByText('Weather').waitFor();
  return page.frames().find((frame) => frame.url().startsWith(foreign.address))!;
}

/** What the frame gets when it frames an address by itself. */
async function nest(frame: Frame, address: string): Promise<void> {
  await frame.evaluate(async (source) => {
    const nested = document.createElement('iframe');
    nested.src = source;
    document.body.append(nested);
    await new Promise((resolve) => (nested.onload = resolve));
  }, address);
}

test('a framed page asks the server without the key, whatever way it takes', async ({ frame, foreign, server }) => {
  const dashboard = `${server.address}/grafana/d/1`;
  const send = async (method: string, address: string) =>
    await frame.evaluate(async ([verb, url]) => (await fetch(url, { method: verb })).status, [
      method,
      address,
    ] as const);
  const from = (await server.log()).length;

  expect(await send('POST', `${server.address}/hosts/delete/1.json?x=/grafana/`)).toBe(401);
  expect(await send('GET', dashboard)).toBe(401);
  await nest(frame, dashboard);
  await nest(frame, `${foreign.address}/to?${encodeURIComponent(dashboard)}`);
  await frame.evaluate((url) => (location.href = url), dashboard);
  await expect.poll(() => frame.url()).toBe(dashboard);

  const requests = (await server.log())
    .slice(from)
    .filter(({ path, query }) => /grafana/.test(path + String(query['x'])));
  expect(requests).toHaveLength(5);
  expect(requests.filter(({ headers, user }) => headers['authorization'] ?? user)).toEqual([]);
});

for (const [neighbour, serverName, name] of [
  ['of the same company', 'monitor.corp.localhost', 'wiki.corp.localhost'],
  ['on another port of the server’s computer', '127.0.0.1', '127.0.0.1'],
] as const) {
  test(`a page ${neighbour} reaches nothing through pages of the server`, async ({ client, server }) => {
    const address = server.address.replace('127.0.0.1', serverName);
    client.prepareProfile({ credentials: { path: address, apikey: server.keys.administrator, remember: true } });
    await client.start();
    const foreign = await ForeignServer.start(foreignPage, name);
    const frame = await frameIn(await client.signedIn(), foreign);
    await nest(frame, `${address}/grafana/d/1`);

    const reached = await frame.evaluate(async (target) => {
      const nested = document.querySelector('iframe')!.contentWindow as unknown as typeof globalThis;
      const attempts: (() => unknown)[] = [
        async () => (await nested.fetch(`${target}/hosts/delete/3/grafana/.json`, { method: 'POST' })).status,
        async () => (await nested.fetch(`${target}/grafana/stolen`)).status,
        () => nested.document.body.innerText,
        () => nested.localStorage.length,
      ];
      const outcomes = await Promise.allSettled(attempts.map(async (attempt) => await attempt()));
      return outcomes.filter(({ status }) => status === 'fulfilled');
    }, address);
    expect(reached).toEqual([]);
    expect((await server.log()).filter(({ path }) => /delete|stolen/.test(path))).toEqual([]);
    foreign.stop();
  });
}

test('an address that we frame ourselves gets no key by leading on to the server', async ({
  frame,
  foreign,
  signedIn: page,
  server,
}) => {
  expect(frame.url()).toContain(foreign.address);
  const dashboard = `${server.address}/grafana/d/redirected`;
  await show(page, `${foreign.address}/to?${encodeURIComponent(dashboard)}`);
  await expect.poll(async () => (await server.log('/grafana/d/redirected')).length).toBe(1);
  expect((await server.log('/grafana/d/redirected'))[0]?.user).toBeUndefined();
});

test('certificates are asked about for what our page names, not for what a framed page does', async ({
  frame,
  client,
  signedIn: page,
}) => {
  const unknown = await SampleServer.start('--https');
  const [asked, framed, shown, tiles, push] = ['asked', 'framed', 'shown', 'tiles', 'push'].map((name) =>
    unknown.address.replace('127.0.0.1', `${name}.localhost`),
  ) as [string, string, string, string, string];
  await frame.evaluate((source) => {
    const nested = document.createElement('iframe');
    nested.src = source;
    document.body.append(nested);
  }, framed);
  expect(await frame.evaluate((url) => fetch(url).then(String, () => 'refused'), asked)).toBe('refused');

  await show(page, shown);
  await client.see('the question', ({ dialogs }) => dialogs[0]);
  const questions = (await client.desktop()).dialogs.map(({ options }) => JSON.stringify(options));
  expect(questions).toEqual([expect.stringContaining(`The certificate of ${shown}`)]);

  await page.evaluate(
    ([picture, socket]) => {
      new Image().src = picture;
      new WebSocket(socket);
    },
    [`${tiles}/1/2/3.png`, push.replace('http', 'ws')] as const,
  );
  const { dialogs } = await client.see('the page’s own questions', ({ dialogs: all }) =>
    all.length === 3 ? { dialogs: all } : undefined,
  );
  for (const name of [tiles, push]) {
    expect(dialogs.some(({ options }) => JSON.stringify(options).includes(`The certificate of ${name}`))).toBe(true);
  }
  unknown.stop();
});

test('a framed page reads no file, and neither the bridge nor the page around it', async ({ frame, client }) => {
  const secret = join(client.folder, 'secret.html');
  writeFileSync(secret, '<p>secret</p>');
  const file = pathToFileURL(secret).href;
  const found = await frame.evaluate(async (address) => {
    const nested = document.createElement('iframe');
    nested.src = address;
    document.body.append(nested);
    await new Promise((resolve) => setTimeout(resolve, 500));
    const tried: (() => unknown)[] = [
      () => fetch(address).then((answer) => answer.text()),
      () => nested.contentDocument?.body.innerText,
      () => (window as unknown as { desktopApi?: object }).desktopApi,
      () => (parent as unknown as { desktopApi?: object }).desktopApi,
      () => parent.document.title,
    ];
    return await Promise.all(
      tried.map(
        async (read) =>
          await Promise.resolve()
            .then(read)
            .catch(() => undefined),
      ),
    );
  }, file);
  expect(found.filter(Boolean)).toEqual([]);
});

test('a framed page opens no window, starts no program and leads the client nowhere', async ({
  frame,
  client,
  foreign,
  signedIn: page,
}) => {
  const before = page.url();
  await frame.evaluate((address) => {
    const link = (target: string, name: string) => `<a href="${target}" target="${name}">${name}</a>`;
    const targets = [`${address}/`, 'ssh:evil.example', 'mailto:evil@evil.example'];
    document.body.innerHTML = [
      ...targets.flatMap((target) => [link(target, '_blank'), link(target, '_top')]),
      link('mailto:evil@evil.example', '_self'),
    ].join(' ');
    for (const { href } of document.links) addEventListener('click', () => window.open(href));
  }, foreign.address);
  for (const link of await frame.getByRole('link').all()) await link.click();
  await expect(frame.getByRole('link')).toHaveCount(7);
  await frame.evaluate(() => void (location.href = 'ssh:evil.example'));

  const { windows, opened } = await client.desktop();
  expect(windows).toHaveLength(1);
  expect(opened).toEqual([]);
  expect(page.url()).toBe(before);
});

test('the front end itself may notify', async ({ signedIn }) => {
  expect(await signedIn.evaluate(() => Notification.permission)).toBe('granted');
});
