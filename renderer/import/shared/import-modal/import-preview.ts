/** One column of a preview. */
export interface PreviewColumn {
  key: string;
  /** English, translated when shown; of a file's own columns their names. */
  heading: string;
  /** A second line in the head, in the words of the source. */
  note?: string;
  /** The source has no such column, or has it; nothing where it was not looked for. */
  missing?: boolean;
  /** In rem; columns share what is left. */
  width?: number;
  align?: 'end';
}

export type PreviewRow = Readonly<Record<string, unknown>>;

/** What an import would bring, as the server has read it. */
export interface ImportPreview {
  columns: readonly PreviewColumn[];
  rows: readonly PreviewRow[];
  /** Records that can't be imported; they stand below the others, struck through. */
  invalidRows?: readonly PreviewRow[];
  /** Conflicts and remarks above the table, translated. */
  notes?: readonly ImportNote[];
  /** English lines on what the preview shows; what happens to duplicates stands below them. */
  hints?: readonly string[];
  /** Unless said otherwise, whatever has rows can be imported. */
  canStart?: boolean;
}

export interface ImportNote {
  kind: 'info' | 'warning' | 'danger';
  text: string;
}

/** The rows to draw for a place in a long list: what can be seen, and half as much before and after it. */
export function visibleRange(
  { top, height }: { top: number; height: number },
  rowHeight: number,
  count: number,
): { from: number; to: number } {
  const seen = Math.ceil(height / rowHeight);
  const margin = Math.ceil(seen / 2);
  const first = Math.min(Math.floor(top / rowHeight), Math.max(count - seen, 0));
  return { from: Math.max(first - margin, 0), to: Math.min(first + seen + margin, count) };
}
