import { rowId, RowOptions } from './list-options';

/**
 * Rows without an id are told apart by what they say: one that comes again stays the row that is there, with the focus and
 * whatever somebody has opened in it.
 */
export function keepingSame<Row>(
  options: RowOptions<Row>,
  rows: readonly Row[],
  former: readonly Row[] = [],
): readonly Row[] {
  if (rows.length === 0 || rowId(options, rows[0]!) !== rows[0]) return rows;
  const known = new Map<string, Row[]>();
  for (const row of former) {
    const said = JSON.stringify(row);
    known.set(said, [...(known.get(said) ?? []), row]);
  }
  return rows.map((row) => known.get(JSON.stringify(row))?.shift() ?? row);
}
