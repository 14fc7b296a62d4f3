import { plain } from './rules/call';

/** What a test asks of the next answers of a path. */
export interface Switch {
  /** "/hosts/index", or "*" for every path; compared without case, "-", "_" and the file ending. */
  path: string;
  method?: string;
  /** How many requests it holds for; until it is cleared by default. */
  times?: number;
  /** Milliseconds to wait before the answer. */
  delay?: number;
  /** Answers with this status; from 400 on with `body` or a general error. */
  status?: number;
  body?: unknown;
  /** Sends half of the JSON text. */
  malformed?: boolean;
  /** Sends the usual answer with all its lists emptied. */
  empty?: boolean;
  /** Ends the connection without an answer. */
  drop?: boolean;
  /** Holds answers back until this many have come together, then sends the last one first. */
  reverse?: number;
}

export interface LogEntry {
  number: number;
  time: string;
  method: string;
  path: string;
  query: Record<string, string | string[]>;
  headers: Record<string, string | string[] | undefined>;
  body: unknown;
  user: string | undefined;
  status: number;
  milliseconds: number;
  notes: string[];
}

const logLimit = 5000;

export const pathKey = (path: string): string => plain(path.replace(/\/?\.json$|\.json$/, '')).replace(/\/$/, '');

/** The switches and the request log of one server, for tests in this process and, through its endpoint, in others. */
export class Control {
  readonly log: LogEntry[] = [];
  private switches: Switch[] = [];
  private readonly held = new Map<Switch, (() => void)[]>();
  private count = 0;

  switch(setting: Switch): void {
    this.switches.unshift({ ...setting });
  }

  /** Takes back every switch, or those of one path; answers that are held back go out. */
  clear(path?: string): void {
    const isGone = (setting: Switch): boolean => path === undefined || pathKey(setting.path) === pathKey(path);
    for (const setting of [...this.held.keys()].filter(isGone)) this.release(setting);
    this.switches = this.switches.filter((setting) => !isGone(setting));
  }

  /** The newest switch for a request; one that counts its requests down is used up by it. */
  take(method: string, path: string): Switch | undefined {
    const setting = this.switches.find(
      (candidate) =>
        (candidate.path === '*' || pathKey(candidate.path) === pathKey(path)) &&
        (candidate.method ?? method) === method,
    );
    if (setting?.times !== undefined && --setting.times <= 0) {
      this.switches = this.switches.filter((candidate) => candidate !== setting);
    }
    return setting;
  }

  /** Resolves when it is the request's turn to be answered. */
  turn(setting: Switch): Promise<void> {
    return new Promise((resolve) => {
      const waiting = [...(this.held.get(setting) ?? []), resolve];
      this.held.set(setting, waiting);
      if (waiting.length >= (setting.reverse ?? 1)) this.release(setting);
    });
  }

  /** Status and duration follow when the answer goes out. */
  record(request: Omit<LogEntry, 'number' | 'status' | 'milliseconds'>): LogEntry {
    const entry = { number: ++this.count, status: 0, milliseconds: 0, ...request };
    this.log.push(entry);
    if (this.log.length > logLimit) this.log.splice(0, this.log.length - logLimit);
    return entry;
  }

  requests(path?: string): LogEntry[] {
    return path === undefined ? this.log : this.log.filter((entry) => pathKey(entry.path) === pathKey(path));
  }

  private release(setting: Switch): void {
    const waiting = this.held.get(setting) ?? [];
    this.held.delete(setting);
    // each answer gets its own moment, or the network would bring them together again
    waiting.reverse().forEach((resolve, place) => setTimeout(resolve, place * 20));
  }
}

/** The same answer with nothing in its lists. */
export function emptied(answer: unknown): unknown {
  if (typeof answer !== 'object' || answer === null || Array.isArray(answer))
    return Array.isArray(answer) ? [] : answer;
  return Object.fromEntries(
    Object.entries(answer).map(([key, value]: [string, unknown]) => {
      if (key === 'scroll') return [key, { page: 1, current: 1, hasNextPage: false, hasPrevPage: false }];
      if (key === 'paging')
        return [key, { page: 1, current: 1, pageCount: 0, count: 0, nextPage: false, prevPage: false }];
      return [key, Array.isArray(value) ? [] : value];
    }),
  );
}
