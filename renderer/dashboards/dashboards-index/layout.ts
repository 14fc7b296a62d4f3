import { randomUuid } from '../../shared/platform';
import { asRecord, valuesOf } from '../../shared/records';
import type { StoredWidget, TabContent, Widget } from '../dashboards.records';
import type { LayoutItem } from '../frame/widgets.service';
import { columns, within } from './grid';

export const takeOver = (stored: StoredWidget): Widget => ({
  ...stored,
  id: stored.id === undefined ? randomUuid() : String(stored.id),
});

export const recordsIn = ({ widgets }: TabContent): Widget[] => valuesOf(asRecord(widgets)?.Widget).map(takeOver);

/** Inside of the grid, whatever is stored: a card without a width or beyond the edge could not be taken hold of. */
export function placeOf({ id, col, row, width, height }: Widget): LayoutItem {
  const w = within(width, 1, columns);
  return { id, x: within(col, 0, columns - w), y: Math.max(row, 0), w, h: Math.max(height, 1) };
}

/** What a card shows beside its widget's record: changes of it load no widget again. */
export interface Look {
  title: string;
  color: string;
}

export type Looks = Readonly<Record<string, Look>>;

/** The records as they are to be stored: with the places and looks of the page. */
export function asShown(widgets: readonly Widget[], layout: readonly LayoutItem[], looks: Looks): Widget[] {
  const places = new Map(layout.map((item) => [item.id, item]));
  return widgets.map((widget) => {
    const place = places.get(widget.id);
    return {
      ...widget,
      ...looks[widget.id],
      ...(place ? { col: place.x, row: place.y, width: place.w, height: place.h } : {}),
    };
  });
}

/** What the user has done on a tab. */
export interface Arrangement {
  /** All that are left, as they are to be stored. */
  widgets?: readonly Widget[];
  removed: readonly string[];
}

const nothing: Arrangement = { removed: [] };

/** Stored widgets as the user has arranged them; what others have added since stays where it is. New records, as those of any load. */
export function laidOver(stored: readonly Widget[], arrangement = nothing): Widget[] {
  const arranged = new Map(arrangement.widgets?.map((widget) => [widget.id, widget]));
  return stored
    .filter(({ id }) => !arrangement.removed.includes(id))
    .map((widget) => ({ ...widget, ...arranged.get(widget.id) }));
}

/** An arrangement without what is no longer stored. */
export function whatIsLeft(arrangement = nothing, stored: readonly Widget[]): Arrangement {
  const { widgets = [], removed } = arrangement;
  const ids = new Set(stored.map(({ id }) => id));
  const left = widgets.filter(({ id }) => ids.has(id));
  return { widgets: left.length > 0 ? left : undefined, removed: removed.filter((id) => ids.has(id)) };
}

/** The grid also reports a drag that ended where it began. */
export const isSameLayout = (one: readonly LayoutItem[], other: readonly LayoutItem[]): boolean =>
  one.length === other.length &&
  one.every(({ id, x, y, w, h }) => {
    const item = other.find((candidate) => candidate.id === id);
    return item?.x === x && item.y === y && item.w === w && item.h === h;
  });
