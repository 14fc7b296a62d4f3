/** One column of a list. Rows are grids of their own, so widths are data and not taken from the content. */
export interface Column {
  key: string;
  /** Its text, or its tooltip when it has an icon. */
  heading: string;
  icon?: string;
  /** What the server sorts by; without it the column can't be sorted. */
  sort?: string;
  /** In rem; the least width when the column grows. */
  width: number;
  /** Its share of the space that is left. */
  grow?: number;
  align?: 'end' | 'center';
}

const selectionWidth = 2.25;
const menuWidth = 4.25;

export interface TableLayout {
  /** The value of `grid-template-columns`, the same for the head and every row. */
  tracks: string;
  /** Below this the table scrolls sideways instead of squeezing its columns. */
  leastWidth: string;
}

export function tableLayout(columns: readonly Column[], selectable: boolean, hasMenu: boolean): TableLayout {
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
  return { tracks: tracks.join(' '), leastWidth: `${least}rem` };
}
