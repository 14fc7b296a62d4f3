import type { PermissionPath } from '../permissions/check-permission';

/** An entry of a menu or a button: where it leads or what it does, and who may use it. */
export interface Action {
  label: string;
  icon: string;
  permission?: PermissionPath;
  route?: string;
  run?: () => void;
  danger?: boolean;
  /** It needs no ticked rows, such as an export. */
  ofWholeList?: boolean;
  /** Something else has to be chosen first. */
  isOff?: boolean;
}

/** A tab that leads to a page of its own, or changes what the list shows. */
export interface PageTab {
  label: string;
  url?: string;
  run?: () => void;
  permission?: PermissionPath;
  /** The server module that brings the page. */
  module?: string;
  active?: boolean;
}

/** An entry of a row's menu. The first one that is a link or `isMain` is also the row's main button. */
export interface RowAction<Row> {
  label: string;
  icon: string;
  permission?: PermissionPath;
  /** Whether the row offers it, besides the user's right. */
  allow?: (row: Row) => boolean;
  /** The whole address, with its query. */
  route?: (row: Row) => string;
  /** Where the row's main button leads instead; null where it rests. */
  buttonRoute?: (row: Row) => string | null;
  run?: (row: Row) => void;
  isMain?: boolean;
  danger?: boolean;
  /** Stands below a line. */
  separated?: boolean;
}
