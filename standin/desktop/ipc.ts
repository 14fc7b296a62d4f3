import { EventEmitter } from 'node:events';
import { strict } from './strict';
import type { WebContents } from './web-contents';

interface SenderFrame {
  url: string;
  parent: null;
}
interface MessageEvent {
  sender: WebContents;
  senderFrame: SenderFrame;
}
type Handler = (event: MessageEvent, ...parameters: unknown[]) => unknown;

class IpcMain extends EventEmitter {
  private readonly handlers = new Map<string, Handler>();

  handle(channel: string, handler: Handler): void {
    if (this.handlers.has(channel)) throw new Error(`There is a handler for "${channel}" already`);
    this.handlers.set(channel, handler);
  }

  async invoke(event: MessageEvent, channel: string, parameters: unknown[]): Promise<unknown> {
    const handler = this.handlers.get(channel);
    if (!handler) throw new Error(`No handler registered for '${channel}'`);
    return await handler(event, ...parameters);
  }
}

export const ipcMain = strict(new IpcMain(), 'ipcMain');
