export interface ServerTimeRecord {
  server_time_iso: string;
}

const readAt = new WeakMap<ServerTimeRecord, number>();

/**
 * The server's time now, in whole seconds: what the record said, plus what has passed since it was read. Without a
 * (readable) record it is the desktop's time.
 */
export function serverSeconds(record: ServerTimeRecord | null | undefined, now = Date.now()): number {
  const told = record ? Date.parse(record.server_time_iso) : NaN;
  if (!record || Number.isNaN(told)) return Math.floor(now / 1000);
  if (!readAt.has(record)) readAt.set(record, now);
  return Math.floor(told / 1000) + Math.floor((now - readAt.get(record)!) / 1000);
}
