import type { BrowserWindow } from 'electron';
import { readJsonFile, writeJsonFile } from '../configuration/json-file';
import { parseSavedWindow, type SavedWindow } from './saved-window';

/** A place that can't be read is none: the window opens all the same. */
export function readSavedWindow(file: string): SavedWindow | undefined {
  try {
    return parseSavedWindow(readJsonFile(file));
  } catch (error) {
    console.error(`The window's position can't be read: ${String(error)}`);
    return undefined;
  }
}

/** Keeps a window's position and content size in a file while the window is moved, resized and closed. */
export class WindowStateKeeper {
  private timer: NodeJS.Timeout | undefined;

  constructor(
    private readonly window: BrowserWindow,
    private readonly file: string,
  ) {
    const later = () => {
      clearTimeout(this.timer);
      this.timer = setTimeout(() => this.save(), 300);
    };
    window.on('resize', later);
    window.on('move', later);
    window.on('close', () => this.save());
    window.on('closed', () => clearTimeout(this.timer));
  }

  save(): void {
    clearTimeout(this.timer);
    // A hidden window can have a size that is only meant for a moment; a minimised one has none of its own
    if (this.window.isDestroyed() || !this.window.isVisible() || this.window.isMinimized()) return;
    const maximized = this.window.isMaximized();
    const before = maximized || this.window.isFullScreen() ? readSavedWindow(this.file) : undefined;
    const [x = 0, y = 0] = this.window.getPosition();
    const [width = 0, height = 0] = this.window.getContentSize();
    try {
      writeJsonFile(this.file, { ...(before ?? { x, y, width, height }), maximized });
    } catch (error) {
      console.error(`The window's position can't be saved: ${String(error)}`);
    }
  }
}
