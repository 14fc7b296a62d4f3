import { contextBridge, ipcRenderer } from 'electron';
import { channelOf, operationNames } from './bridge/operations';

type Listener = (event: unknown, content: unknown) => void;

/**
 * Events can arrive before the page has started so far that it listens (a click on a status widget opens the
 * main window): the last one waits here for the first listener.
 */
function subscription(channel: string): (listener: Listener) => void {
  const listeners: Listener[] = [];
  let early: { content: unknown } | undefined;
  ipcRenderer.on(channel, (_event, content: unknown) => {
    if (listeners.length === 0) early = { content };
    // The page gets an event of its own: the real one carries the whole message interface
    for (const listener of listeners) listener({ type: channel }, content);
  });
  return (listener) => {
    listeners.push(listener);
    if (early) listener({ type: channel }, early.content);
    early = undefined;
  };
}

const keyArgument = process.argv.find((argument) => argument.startsWith('--keydata='));
const api: Record<string, unknown> = { key: keyArgument?.slice('--keydata='.length) };
for (const name of operationNames('request')) {
  api[name] = (...parameters: unknown[]) => ipcRenderer.invoke(channelOf(name), ...parameters);
}
for (const name of operationNames('message')) {
  api[name] = (...parameters: unknown[]) => ipcRenderer.send(channelOf(name), ...parameters);
}
for (const name of operationNames('subscription')) {
  api[name] = subscription(channelOf(name));
}
contextBridge.exposeInMainWorld('desktopApi', api);
