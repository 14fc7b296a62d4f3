import type { BrowserWindowConstructorOptions } from 'electron';

export interface DesktopWindow {
  dress(options: BrowserWindowConstructorOptions): Promise<void>;
  show(): Promise<void>;
  hide(): Promise<void>;
  focus(): Promise<void>;
}

export const desktopWindows: { next(): Promise<DesktopWindow> } | undefined = undefined as
  { next(): Promise<DesktopWindow> } | undefined;
