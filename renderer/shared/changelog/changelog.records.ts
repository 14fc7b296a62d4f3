import type { ListAnswer, ListParameters } from '../lists';
import { toWireDateTime } from '../records';

/** One change of the configuration, as every change log of the server has it. */
export interface ChangelogEntry {
  id?: number;
  /** Both formatted by the server. */
  time: string;
  timeAgoInWords: string;
  action: string;
  color: string;
  faIcon: string | readonly string[];
  model: string;
  name: string;
  /** The object has a screen; with `recordExists` its name leads there. */
  ngState: unknown;
  routerLink: string | readonly (string | number)[];
  recordExists: boolean;
  includeUser: boolean;
  /** Null: the server's scheduled job. */
  user: { id: number; firstname: string; lastname: string } | null;
  /** The changed data by section; `changedSections` reads it. */
  data_unserialized: unknown;
}

export interface ChangelogAnswer extends ListAnswer {
  all_changes: readonly ChangelogEntry[];
}

const day = 86_400_000;

const common = (now: number): ListParameters => ({
  angular: true,
  scroll: true,
  page: 1,
  // The server's order is the only one
  sort: '',
  direction: 'desc',
  'filter[from]': toWireDateTime(new Date(now - 30 * day)),
  'filter[to]': toWireDateTime(new Date(now + 432_000)),
  'filter[ShowServices]': 0,
});

/** The first parameters of a change log: of everything, or of one object. */
export const ChangelogListParams = {
  all: (now = Date.now()): ListParameters => ({ ...common(now), 'filter[Changelogs.name]': '' }),
  entity: (now = Date.now()): ListParameters => common(now),
};
