import { tileKindOf, type TileKind } from '../../src/bridge/custom-widget';
import type { Platform, WidgetFilter, WidgetTile } from '../../src/bridge/records';
import type { Count, Counts } from './status-answer';

export type Tile = TileKind & Count;

/** What the strip shows beside its name and handle. */
export type Strip = { view: 'waiting' | 'ok' | 'error' } | { view: 'problems'; tiles: Tile[] };

export function activeTiles(order: readonly WidgetTile[], filter: WidgetFilter, counts: Counts): Tile[] {
  return order.flatMap((entry) => {
    const kind = tileKindOf(entry);
    const count = kind && counts[kind.widgetTemplateObjectId];
    return kind && count && count.total > 0 && filter[kind.flag] ? [{ ...kind, ...count }] : [];
  });
}

export function stripOf(tiles: Tile[], failed: boolean): Strip {
  if (failed) return { view: 'error' };
  return tiles.length > 0 ? { view: 'problems', tiles } : { view: 'ok' };
}

export interface Size {
  width: number;
  height: number;
}

export interface Sizing {
  /** The strip gets other cells: its window is hidden and gets room for them. */
  makeRoom?: Size;
  /** The size to take then; that of the content when it says so. */
  size?: Size | 'content';
}

const tilesOf = (strip: Strip): Tile[] => (strip.view === 'problems' ? strip.tiles : []);
const problemsOf = (strip: Strip): number => tilesOf(strip).reduce((sum, tile) => sum + tile.total, 0);

/**
 * Which sizes an update asks for. A strip on which only numbers have changed is measured again, but stays in sight: it
 * must not flicker beside other work.
 */
export function sizingFor(before: Strip, after: Strip, platform: Platform): Sizing {
  const windows = platform === 'windows';
  const rebuilt = tilesOf(before).length !== tilesOf(after).length;
  const makeRoom = rebuilt ? { makeRoom: { width: 800, height: windows ? 60 : 54 } } : {};
  if (after.view === 'error') return { ...makeRoom, size: { width: 525, height: 53 } };
  if (!rebuilt && before.view === after.view && problemsOf(before) === problemsOf(after)) return {};
  if (after.view === 'ok') return { ...makeRoom, size: { width: 227, height: windows ? 54 : 53 } };
  return { ...makeRoom, size: 'content' };
}
