import type { ListAnswer } from '../lists/lists.records';

/** One change of the configuration, as every change log of the server has it. */
export interface ChangelogEntry {
  id?: number;
  /** Both formatted by the server. */
  time: string;
  timeAgoInWords: string;
  action: string;
  color: string;
  faIcon: string | readonly [style: string, name: string] | null;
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
