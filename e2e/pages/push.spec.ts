import { expect, test } from '../harness/fixtures';

interface NotifiedWindow extends Window {
  notified: { title: string; onclick?: (event: Event) => void }[];
}

test('a pushed problem is notified, leads to its host, and comes also after the server restarted', async ({
  client,
  server,
}) => {
  await client.start();
  const page = await client.page();
  // The browser of the tests has no desktop to show notifications on
  await page.evaluate(() => {
    const shown: NotifiedWindow['notified'] = [];
    class Shown {
      static readonly permission = 'granted';
      constructor(readonly title: string) {
        shown.push(this);
      }
    }
    Object.assign(window, { notified: shown, Notification: Shown });
  });
  const titles = (): Promise<string[]> =>
    page.evaluate(() => (window as unknown as NotifiedWindow).notified.map(({ title }) => title));
  const connected = (): Promise<void> =>
    expect
      .poll(async () => {
        const { clients, messages } = (await server.control('push-received')) as {
          clients: number;
          messages: object[];
        };
        return [clients, messages.length];
      })
      .toEqual([1, expect.any(Number)]);

  await page.evaluate(() =>
    (
      window as unknown as { desktopApi: { setStoreVals(key: string, value: string): Promise<true> } }
    ).desktopApi.setStoreVals('enablePushNotifications', 'true'),
  );
  await page.getByLabel('Server').fill(server.address);
  await page.getByLabel('Api-key').fill(server.keys.administrator);
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await connected();

  const hostUuid = 'c36b8048-93ce-4385-ac19-ab5c90574b77';
  const push = (title: string): Promise<unknown> =>
    server.control('push', {
      type: 'ProcessPushNotification',
      message: '',
      payload: { title, type: 'host', hostUuid },
    });
  await push('First');
  await expect.poll(titles).toEqual(['First']);
  await page.evaluate(() => (window as unknown as NotifiedWindow).notified[0]!.onclick?.(new Event('click')));
  await page.waitForURL(new RegExp(`hosts/browser/${hostUuid}|error/404`));

  await server.control('push-restart', { how: 'closed' });
  await expect(page.locator('vtx-websocket-connection-error button')).toBeVisible();
  await connected();
  await expect(page.locator('vtx-websocket-connection-error button')).toBeHidden();
  await push('Second');
  await expect.poll(titles).toEqual(['First', 'Second']);
});

test('a contact’s test message reaches the push server also where this desktop shows none', async ({
  signedIn: page,
  server,
}) => {
  await page.evaluate(() => (location.hash = '#/contacts/edit/1'));
  const established = page.getByText('Connection to push notification service established successfully').first();
  await expect(established).toBeVisible();
  await page.getByRole('button', { name: 'Test Push notifications' }).first().click();
  const sent = async (): Promise<string[]> => {
    const { messages } = (await server.control('push-received')) as { messages: { type: string }[] };
    return messages.map(({ type }) => type);
  };
  await expect.poll(sent).toContain('TestPushNotification');
  await expect(established).toBeVisible();
});
