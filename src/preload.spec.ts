import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { DesktopApi } from './bridge/operations';

const page = vi.hoisted(() => ({
  api: undefined as unknown,
  invoked: [] as unknown[][],
  events: new Map<string, (event: unknown, content: unknown) => void>(),
}));
vi.mock('electron', () => ({
  contextBridge: { exposeInMainWorld: (_name: string, api: unknown) => (page.api = api) },
  ipcRenderer: {
    invoke: async (...parameters: unknown[]) => page.invoked.push(parameters),
    send: (...parameters: unknown[]) => page.invoked.push(parameters),
    on: (channel: string, listener: (event: unknown, content: unknown) => void) => page.events.set(channel, listener),
  },
}));

const argumentsBefore = process.argv;
beforeEach(() => vi.resetModules());
afterEach(() => {
  process.argv = argumentsBefore;
});

async function load(...parameters: string[]): Promise<DesktopApi> {
  process.argv = ['electron', ...parameters];
  await import('./preload');
  return page.api as DesktopApi;
}

it('gives a widget window its key and the main window none', async () => {
  expect((await load('--keydata=a=b')).key).toBe('a=b');
  vi.resetModules();
  expect((await load()).key).toBeUndefined();
});

it('keeps an event for the first listener, without the message interface', async () => {
  const api = await load();
  const call = { widgetId: 'one', widgetType: 'hosts', widgetState: 'down', unhandled: true };
  const messageEvent = { sender: 'must not reach the page' };
  page.events.get('desktop:onWidgetCall')?.(messageEvent, call);

  const first = vi.fn();
  const second = vi.fn();
  api.onWidgetCall(first);
  api.onWidgetCall(second);
  expect(first.mock.calls).toEqual([[{ type: 'desktop:onWidgetCall' }, call]]);
  expect(second).not.toHaveBeenCalled();

  page.events.get('desktop:onWidgetCall')?.(messageEvent, call);
  expect(first).toHaveBeenCalledTimes(2);
  expect(second).toHaveBeenCalledTimes(1);
});
