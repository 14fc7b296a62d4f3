import type { PermissionPath } from '../permissions/check-permission';
import type { ColumnFilter } from './filter-fields';

/** One column of a list. Rows are grids of their own, so widths are data and not taken from the content. */
export interface Column {
  /** Names it where columns can be chosen. */
  key?: string;
  /** Its text, or its tooltip when it has an icon. */
  heading: string;
  icon?: string;
  /** A letter or two in place of the text, which becomes the tooltip. */
  short?: string;
  /** Explains the heading, which gets a sign for it. */
  help?: string;
  /** What the server sorts by; without it the column can't be sorted. */
  sort?: string;
  /** Its control in the filter panel: takes heading and sort key from the column. */
  filter?: ColumnFilter;
  /** In rem; the least width when the column grows. */
  width: number;
  /** Its share of the space that is left. */
  grow?: number;
  /** For numbers; the row template's cell takes the class `text-end`. */
  align?: 'end';
  /** The row template draws its cell all the same; the table leaves it out. */
  hidden?: boolean;
  /** Without this right the column isn't there. */
  permission?: PermissionPath;
}

/** A column that users can choose. */
export type NamedColumn = Column & { key: string };

const selectionWidth = 2.25;
const menuWidth = 4.25;

export interface TableLayout {
  columns: readonly Column[];
  /** Classes that take the cells of hidden columns out of the rows: choosing a column draws no row anew. */
  hidden: string;
  /** The value of `grid-template-columns`, the same for the head and every row. */
  tracks: string;
  /** Below this the table scrolls sideways instead of squeezing its columns. */
  leastWidth: string;
}

export function tableLayout(all: readonly Column[], selectable: boolean, hasMenu: boolean): TableLayout {
  const columns = all.filter((column) => !column.hidden);
  const firstCell = selectable ? 2 : 1;
  const hidden = all.flatMap((column, index) => (column.hidden ? [`without-${index + firstCell}`] : [])).join(' ');
  const tracks = columns.map(({ width, grow }) => (grow ? `minmax(${width}rem, ${grow}fr)` : `${width}rem`));
  let least = columns.reduce((sum, { width }) => sum + width, 0);
  if (selectable) {
    tracks.unshift(`${selectionWidth}rem`);
    least += selectionWidth;
  }
  if (hasMenu) {
    tracks.push(`${menuWidth}rem`);
    least += menuWidth;
  }
  return { columns, hidden, tracks: tracks.join(' '), leastWidth: `${least}rem` };
}
