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
  /**
   * Gives way where the window is too narrow for all columns, the lowest number first. The row's details have to tell its
   * value, too.
   */
  yields?: number;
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

const sumOf = (columns: readonly Column[]): number => columns.reduce((sum, { width }) => sum + width, 0);

/** The columns that there is room for: others than those that yield stay in any case. */
function fitting(columns: readonly Column[], room: number): readonly Column[] {
  const yielding = columns.filter((column) => column.yields !== undefined);
  const [first] = yielding.sort((one, other) => one.yields! - other.yields!);
  if (!first || sumOf(columns) <= room) return columns;
  return fitting(
    columns.filter((column) => column !== first),
    room,
  );
}

/** `room` is the width that the table has, in rem. */
export function tableLayout(
  all: readonly Column[],
  {
    selectable = false,
    rowButtons = 0,
    room = Infinity,
  }: { selectable?: boolean; rowButtons?: 0 | 1 | 2; room?: number },
): TableLayout {
  const menuWidth = menuWidths[rowButtons];
  const besides = (selectable ? selectionWidth : 0) + menuWidth;
  const columns = fitting(
    all.filter((column) => !column.hidden),
    room - besides,
  );
  const firstCell = selectable ? 2 : 1;
  const hidden = all.flatMap((column, index) => (columns.includes(column) ? [] : [`without-${index + firstCell}`]));
  // The server sorts it by a name, whatever the objects are called
  const naming = columns.find(({ sort }) => /name$/i.test(sort ?? ''));
  const marking = columns.find(({ marks }) => marks);
  const placeOf = (column: Column): number => all.indexOf(column) + firstCell;
  const tracks = columns.map(({ width, grow }) => (grow ? `minmax(${width}rem, ${grow}fr)` : `${width}rem`));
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
    leastWidth: `${sumOf(columns) + besides}rem`,
  };
}
