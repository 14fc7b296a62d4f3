import type { ListAnswer } from '../../shared/lists/lists.records';

export enum CustomAlertsState {
  New = 0,
  InProgress = 1,
  Done = 2,
  ManuallyClosed = 3,
}

/** Times come as texts that are shown as they are. */
export interface CustomalertRow {
  id: number;
  state: CustomAlertsState;
  message: string;
  servicename: string;
  service: {
    id: number;
    host_id: number;
    container: string;
    host: { id: number; name: string; primary_container: string };
  };
  /** The current annotation. */
  CustomalertComments?: { comment: string | null; entry_time: string | null } | null;
  last24hoursAlerts: number;
  createdInHumanShort: string;
  modifiedInHumanShort: string;
}

export interface CustomalertsAnswer extends ListAnswer {
  customalerts: readonly CustomalertRow[];
  /** Of all alerts: how many are new, how many are in progress. */
  customalertGlobalOverview: { 0: number; 1: number; total: number };
}

/** The filter as bookmarks store it. */
export interface CustomalertFilter {
  'Customalerts.message': string;
  /** A flag for each state, in the order of their numbers. */
  'Customalerts.state': readonly boolean[];
  'Hosts.container_id': readonly number[];
  'Hosts.name': string;
  servicename: string;
  from: string;
  to: string;
  recursive: boolean;
}

interface Person {
  firstname: string;
  lastname: string;
}

export interface CustomalertChange {
  state: CustomAlertsState;
  state_time: string;
  timeAgoInWords: string;
  /** Nobody: the alerting daemon did it. */
  user: (Person & { id: number }) | null;
  customalert_comment: { id: number; comment: string; user: Person | null } | null;
}

export interface CustomalertHistory {
  customalert: { message: string; servicename: string; service: { id: number; host: { id: number; name: string } } };
  history: readonly CustomalertChange[];
}

export interface ServiceCustomalert {
  message: string;
  timeAgoInWords: string;
  modified: string;
  customalert_statehistory: readonly CustomalertChange[];
}

export interface CustomalertWidgetFilter {
  Customalerts: {
    state: CustomAlertsState;
    /** Counts only alerts older than so many days. */
    state_since: number | null;
  };
}

export interface CustomalertWidget {
  config: CustomalertWidgetFilter;
  statusCount: number;
}
