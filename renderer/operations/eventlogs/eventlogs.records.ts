import type { ListAnswer } from '../../shared/lists/lists.records';

export interface EventRow {
  type: string;
  name: string;
  /** The user still exists; else the address is the one that was stored with the event. */
  recordExists: boolean;
  user_email: string | null;
  data: { user_email?: string } | null;
  time: string;
}

export interface EventlogAnswer extends ListAnswer {
  all_events: readonly EventRow[];
  typeIconClasses: Readonly<Record<string, { icon: string | readonly [string, string]; className: string }>>;
  typeTranslations: Readonly<Record<string, string>>;
  logTypes: readonly string[];
}
