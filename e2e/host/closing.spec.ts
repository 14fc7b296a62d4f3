import { expect, test } from '../harness/fixtures';
import { callBridge } from '../harness/page-api';

test('closing hides the main window once there is a tray icon to bring it back', async ({ client }) => {
  client.prepareProfile({ closeToTray: true });
  await client.start();
  const page = await client.page();
  const { id } = await client.see('the main window', ({ windows }) => windows.find((window) => window.visible));

  await callBridge(page, 'sendMain', 'applySettings');
  await client.see('the tray icon', ({ tray }) => tray);
  await client.act('closeWindow', { id });
  await client.see('the hidden window', ({ windows }) => windows.find((window) => !window.visible));

  await client.act('clickTray', { path: ['Show/Hide Window'] });
  await client.see('the window again', ({ windows }) => windows.find((window) => window.visible));
  await client.act('clickTray', { path: ['Settings', 'Close to tray'] });
  await client.act('closeWindow', { id });
  await client.ended();
});

test('without a tray icon closing ends the client', async ({ client }) => {
  client.prepareProfile({ closeToTray: true });
  await client.start();
  const { id } = await client.see('the main window', ({ windows }) => windows.find((window) => window.visible));
  await client.act('closeWindow', { id });
  await client.ended();
  expect(client.isRunning).toBe(false);
});
