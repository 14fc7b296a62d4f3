import { ipcMain, type WebContents } from 'electron';
import type { Pages } from '../application/pages';
import {
  channelOf,
  operationNames,
  type BridgeHandlers,
  type MessageName,
  type RequestName,
} from '../bridge/operations';
import { assertOwnPage } from '../security/sender-guard';

type AnyHandler = (sender: WebContents, ...parameters: unknown[]) => unknown;

/** Connects every operation of the bridge with its handler, behind the one check of who asks. */
export function registerBridge(handlers: BridgeHandlers<WebContents>, pages: Pages): void {
  const handlerOf = (name: RequestName | MessageName) => handlers[name] as AnyHandler;
  for (const name of operationNames('request')) {
    ipcMain.handle(channelOf(name), (event, ...parameters: unknown[]) => {
      assertOwnPage(event, pages);
      return handlerOf(name)(event.sender, ...parameters);
    });
  }
  for (const name of operationNames('message')) {
    ipcMain.on(channelOf(name), async (event, ...parameters: unknown[]) => {
      try {
        assertOwnPage(event, pages);
        await handlerOf(name)(event.sender, ...parameters);
      } catch (error) {
        console.error(`${name} failed: ${String(error)}`);
      }
    });
  }
}
