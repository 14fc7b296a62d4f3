import type { Rectangle } from 'electron';
import type { JsonRecord } from '../bridge/records';

export interface SavedWindow extends Rectangle {
  maximized?: boolean;
}

/** What a window-state file says, unless it is incomplete. */
export function parseSavedWindow(record: JsonRecord): SavedWindow | undefined {
  const { x, y, width, height, maximized } = record;
  const numbers = [x, y, width, height].every((value) => Number.isInteger(value));
  if (!numbers || Number(width) <= 0 || Number(height) <= 0) return undefined;
  return { x: Number(x), y: Number(y), width: Number(width), height: Number(height), maximized: maximized === true };
}

/** Whether the rectangle lies whole in the work area of one display. */
export function fitsDisplay(saved: Rectangle, workAreas: Rectangle[]): boolean {
  return workAreas.some(
    (area) =>
      saved.x >= area.x &&
      saved.y >= area.y &&
      saved.x + saved.width <= area.x + area.width &&
      saved.y + saved.height <= area.y + area.height,
  );
}

/** Whether any of the rectangle is in sight. */
export function touchesDisplay(saved: Rectangle, displays: Rectangle[]): boolean {
  return displays.some(
    (display) =>
      saved.x < display.x + display.width &&
      saved.x + saved.width > display.x &&
      saved.y < display.y + display.height &&
      saved.y + saved.height > display.y,
  );
}
