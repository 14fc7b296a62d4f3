/** One host as a source describes it. */
export interface SourceRecord {
  identifier: string;
  hostname: string;
  address: string;
  description: string;
  software: string;
}

export const sourceFields = ['identifier', 'hostname', 'address', 'description', 'software'] as const;

/** Where a field stands: the name of its column, or the column's number from 0. */
export type Columns = Partial<Record<(typeof sourceFields)[number], string>>;

export interface CsvReading {
  /** The fields that have a column in the importer's settings, and whether the file has it. */
  headers: Record<string, { name: string; exists: boolean }>;
  valid: SourceRecord[];
  invalid: SourceRecord[];
  missing: string[];
}

function cellsOf(line: string, delimiter: string): string[] {
  const cells: string[] = [];
  const pattern = new RegExp(`(?:"((?:[^"]|"")*)"|([^${delimiter}]*))(${delimiter}|$)`, 'y');
  for (;;) {
    const match = pattern.exec(line);
    if (!match) return cells;
    cells.push((match[1]?.replaceAll('""', '"') ?? match[2] ?? '').trim());
    if (match[3] === '') return cells;
  }
}

const isAddress = (text: string): boolean =>
  /^[\d.]+$/.test(text)
    ? text.split('.').length === 4 && text.split('.').every((part) => part !== '' && Number(part) < 256)
    : /^[a-z\d]([a-z\d.-]*[a-z\d])?$/i.test(text);

const isValid = ({ identifier, hostname, address }: SourceRecord): boolean =>
  identifier !== '' && hostname !== '' && isAddress(address);

export const linesOf = (content: string): string[] =>
  content
    .replace(/^\uFEFF/, '')
    .split(/\r?\n/)
    .filter((line) => line.trim() !== '');

/** Reads a file as an importer is set up. Of lines with the same identifier the first one counts. */
export function readCsv(content: string, columns: Columns, delimiter: string, hasHeader: boolean): CsvReading {
  const lines = linesOf(content);
  const head = hasHeader
    ? cellsOf(lines.shift() ?? '', delimiter)
    : cellsOf(lines[0] ?? '', delimiter).map((_, place) => String(place));
  const places = sourceFields.flatMap((field) => {
    const name = String(columns[field] ?? '');
    return name === '' ? [] : [{ field, name, place: head.indexOf(name) }];
  });
  const headers = Object.fromEntries(places.map(({ field, name, place }) => [field, { name, exists: place >= 0 }]));
  const missing = places.filter(({ place }) => place < 0).map(({ name }) => name);
  const valid: SourceRecord[] = [];
  const invalid: SourceRecord[] = [];
  const known = new Set<string>();
  for (const line of missing.length > 0 ? [] : lines) {
    const cells = cellsOf(line, delimiter);
    const record: SourceRecord = { identifier: '', hostname: '', address: '', description: '', software: '' };
    for (const { field, place } of places) record[field] = cells[place] ?? '';
    if (!isValid(record)) invalid.push(record);
    else if (!known.has(record.identifier)) valid.push(record);
    known.add(record.identifier);
  }
  return { headers, valid, invalid, missing };
}
