import type { IdList } from '../shared/bookmarks/bookmarks.records';

/** A widget's place on a tab and the look of its card. Its settings are kept apart, under its id. */
export interface Widget {
  /** A number for the server; the page and its grid use it as a text. */
  id: string;
  dashboard_tab_id: number;
  type_id: number;
  col: number;
  row: number;
  width: number;
  height: number;
  title: string;
  /** A class of the card's head. */
  color: string;
  icon: string;
}

export type StoredWidget = Omit<Widget, 'id'> & { id?: number };

export interface DashboardAllocation {
  /** A new one has none yet. */
  id?: number;
  name: string;
  container_id: number;
  dashboard_tab_id: number;
  pinned: boolean;
  users: IdList;
  usergroups: IdList;
}

export interface DashboardTab {
  id: number;
  name: string;
  locked: boolean;
  /** Others' tabs are there to be looked at. */
  isOwner: boolean;
  shared: boolean;
  pinned: boolean;
  /** The shared tab that this one is a copy of, or 0. */
  source_tab_id: number;
  check_for_updates: boolean;
  dashboard_tab_allocation?: DashboardAllocation | null;
}

export interface AvailableWidget {
  type_id: number;
  title: string;
  icon: string;
}

/** As the server lists it, with the type under one of these names. */
export type ListedWidget = Omit<AvailableWidget, 'type_id'> & { type_id?: number; typeId?: number; id?: number };

export interface DashboardIndex {
  tabs: DashboardTab[];
  /** Seconds between two tabs, 0 for none. */
  tabRotationInterval: number;
  widgets: ListedWidget[];
}

export interface TabContent {
  /** An empty list where the tab has none. */
  widgets: { Widget: StoredWidget[] } | readonly [];
}

export interface UpdateCheck {
  updateAvailable: boolean;
}

export type SharedTab = Pick<DashboardTab, 'id' | 'name'>;
