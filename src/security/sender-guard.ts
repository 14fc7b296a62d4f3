import type { IpcMainEvent, IpcMainInvokeEvent } from 'electron';
import { isPage, type Pages } from '../application/pages';

export interface SendingFrame {
  url: string;
  parent: unknown;
}

/** Only the top frame of a window that shows one of our own pages may ask the host for anything. */
export function isOwnPage(frame: SendingFrame | null, pages: Pages): boolean {
  return frame !== null && frame.parent === null && [pages.main, pages.widget].some((page) => isPage(page, frame.url));
}

export function assertOwnPage(event: IpcMainEvent | IpcMainInvokeEvent, pages: Pages): void {
  if (!isOwnPage(event.senderFrame, pages)) throw new Error('Refused: the sender is no page of this application');
}
