export interface ServerTimeRecord {
  server_time_iso: string;
}

/** What the server's clock said. Without its zone it would be read in the desktop's, and be wrong by hours: then nobody knows. */
export function toldTime(record: ServerTimeRecord | null | undefined): number {
  const text = record?.server_time_iso ?? '';
  return /(?:Z|[+-]\d\d:?\d\d)$/.test(text) ? Date.parse(text) : NaN;
}

const readAt = new WeakMap<ServerTimeRecord, number>();

/** Call it when a record has arrived: the server's clock goes on from there. */
export function startServerClock(record: ServerTimeRecord, now = Date.now()): void {
  readAt.set(record, now);
}

/**
 * The server's time now, in whole seconds: what the record said, plus what has passed since it arrived. Without a
 * (readable) record it is the desktop's time.
 */
export function serverSeconds(record: ServerTimeRecord | null | undefined, now = Date.now()): number {
  const told = toldTime(record);
  if (!record || Number.isNaN(told)) return Math.floor(now / 1000);
  if (!readAt.has(record)) startServerClock(record, now);
  return Math.floor(told / 1000) + Math.floor((now - readAt.get(record)!) / 1000);
}
