import type { PermissionPath } from '../permissions/check-permission';
import type { ColumnFilter } from './filter-fields';

/** One column of a list. Rows are grids of their own, so widths are data and not taken from the content. */
export interface Column {
  /** Names it where columns can be chosen. */
  key?: string;
  /** Its text, or its tooltip when it has an icon. */
  heading: string;
  icon?: string;
  /** A letter or two in place of the text, which becomes the tooltip. With an icon they stand beside it. */
  short?: string;
  /** For the first column: its heading stands above the boxes of the rows, too. It is never what names a row. */
  overBoxes?: true;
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
  /** Says how the row is, such as its state: stays in sight beside its name while the table is scrolled sideways. */
  marks?: true;
  /** Without this right the column isn't there. */
  permission?: PermissionPath;
}

/** A column that users can choose. */
export type NamedColumn = Column & { key: string };

const selectionWidth = 2.25;
/** By how many buttons a row has: the one that opens its menu, and its main one. */
const menuWidths = [0, 3.125, 4.25] as const;

export interface TableLayout {
  columns: readonly Column[];
  /** Classes that take the cells of hidden columns out of the rows: choosing a column draws no row anew. */
  hidden: string;
  /** What names a row and what marks it, and the classes that keep their cells in sight while the table is scrolled sideways. */
  naming: Column | undefined;
  marking: Column | undefined;
  kept: string;
  /** The value of `grid-template-columns`, the same for the head and every row. */
  tracks: string;
  /** Below this the table scrolls sideways instead of squeezing its columns. */
  leastWidth: string;
}

export function tableLayout(
  all: readonly Column[],
  { selectable = false, rowButtons = 0 }: { selectable?: boolean; rowButtons?: 0 | 1 | 2 },
): TableLayout {
  const menuWidth = menuWidths[rowButtons];
  const columns = all.filter((column) => !column.hidden);
  const firstCell = selectable ? 2 : 1;
  const hidden = all.flatMap((column, index) => (columns.includes(column) ? [] : [`without-${index + firstCell}`]));
  // The server sorts it by a name, whatever the objects are called
  const naming = columns.find(({ sort, overBoxes }) => !overBoxes && /name$/i.test(sort ?? ''));
  const marking = columns.find(({ marks }) => marks);
  const placeOf = (column: Column): number => all.indexOf(column) + firstCell;
  // Without boxes a heading in words needs their room all the same
  const widthOf = ({ width, overBoxes, icon }: Column): number =>
    width + (overBoxes && !selectable && !icon ? selectionWidth : 0);
  const tracks = columns.map((column) =>
    column.grow ? `minmax(${widthOf(column)}rem, ${column.grow}fr)` : `${widthOf(column)}rem`,
  );
  if (selectable) tracks.unshift(`${selectionWidth}rem`);
  if (menuWidth) tracks.push(`${menuWidth}rem`);
  return {
    columns,
    hidden: hidden.join(' '),
    naming,
    marking,
    kept: [...(marking ? [`marks-${placeOf(marking)}`] : []), ...(naming ? [`keeps-${placeOf(naming)}`] : [])].join(
      ' ',
    ),
    tracks: tracks.join(' '),
    leastWidth: `${columns.reduce((sum, column) => sum + widthOf(column), selectable ? selectionWidth : 0) + menuWidth}rem`,
  };
}
