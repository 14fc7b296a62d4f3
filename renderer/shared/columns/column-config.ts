import { marker } from '../translation/marker';

/** The text with which one user hands a table's columns to another. */
export const columnConfigText = (tableKey: string, columns: readonly boolean[]): string =>
  JSON.stringify({ key: tableKey, value: columns });

export type ImportedColumns = { value: unknown[] } | { error: string };

const notForThisTable = marker('Column config is not for this table');
const notReadable = marker('Unable to import config');

export function readColumnConfig(text: string, tableKey: string): ImportedColumns {
  let config: unknown;
  try {
    config = JSON.parse(text);
  } catch {
    return { error: notReadable };
  }
  if (config === null || config === undefined) return { error: notReadable };
  const { key, value } = config as { key?: unknown; value?: unknown };
  if (key !== tableKey) return { error: notForThisTable };
  return Array.isArray(value) ? { value } : { error: notReadable };
}

/** Shown columns as the table needs them, whatever somebody typed or an older version had: the defaults fill the gaps. */
export function columnsFrom(imported: readonly unknown[], defaults: readonly boolean[]): boolean[] {
  return defaults.map((shown, index) => (index < imported.length ? Boolean(imported[index]) : shown));
}
