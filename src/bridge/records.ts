/** Records that cross the bridge between the host process and its pages. */

/** The JSON values that a settings store can hold. */
export type JsonValue = string | number | boolean | null | JsonValue[] | { [key: string]: JsonValue | undefined };
export type JsonRecord = { [key: string]: JsonValue | undefined };

export interface Credentials {
  /** Server URL: scheme, host and optional path, without a trailing "/". */
  path?: string;
  apikey?: string;
  remember?: boolean;
}

export interface SettingsProfile {
  name: string;
  /** Names the profile's store file: the Base64 text of the name. */
  fileextension: string;
}

export interface GlobalSettings {
  initialized?: boolean;
  settingObjects?: SettingsProfile[];
  selectedSettings?: SettingsProfile;
  enableBetaUpdates?: boolean;
}

/** Which states a status widget counts and which hosts and services it looks at. */
export interface WidgetFilter {
  allDownHosts?: boolean;
  allUnreachableHosts?: boolean;
  allWarningServices?: boolean;
  allCriticalServices?: boolean;
  allUnknownServices?: boolean;
  onlyDowntimedHosts?: boolean;
  onlyNotDowntimedHosts?: boolean;
  onlyAchnowledgedHosts?: boolean;
  onlyNotAchnowledgedHosts?: boolean;
  onlyDowntimedServices?: boolean;
  onlyNotDowntimedServices?: boolean;
  onlyAchnowledgedServices?: boolean;
  onlyNotAchnowledgedServices?: boolean;
  hostName?: string;
  hostNameRegex?: boolean;
  hostAddress?: string;
  hostAddressRegex?: boolean;
  hostKeywords?: string[];
  hostNotKeywords?: string[];
  serviceHostName?: string;
  serviceHostNameRegex?: boolean;
  serviceName?: string;
  serviceNameRegex?: boolean;
  serviceKeywords?: string[];
  serviceNotKeywords?: string[];
}

export interface WidgetTile {
  name: string;
  color: string;
  widgetTemplateObjectId: string;
  width?: string;
}

export interface CustomWidget {
  name: string;
  /** The widget key: names the record, its window and its window-state file. */
  unique: string;
  timerInterval: number;
  widgetFilter: WidgetFilter;
  widgetFilterSortItems: WidgetTile[];
}

export type CustomWidgets = Record<string, CustomWidget>;

/** The selected profile's whole store. List settings are each list's own record. */
export interface ProfileSettings {
  initialized?: boolean;
  signedin?: boolean;
  installedVersion?: string;
  newVersionHintWasDisplayedTemporary?: boolean;
  newVersionCheckOnAppStartExecuted?: boolean;
  disableNewVersionHint?: boolean;
  disable_gpu?: boolean;
  timerInterval?: number;
  closeToTray?: boolean;
  activateWindowPositionStorage?: boolean;
  activateWidgetPositionStorage?: boolean;
  showCustomWidgetsOnStart?: boolean;
  showOnlyWidgetOnStart?: boolean;
  enablePushNotifications?: boolean;
  /** 0 light, 1 dark, anything else follows the desktop. */
  manualDarkMode?: number;
  credentials?: Credentials;
  customWidgets?: CustomWidgets;
  hostlistSettings?: JsonRecord;
  servicelistSettings?: JsonRecord;
  widgetFilter?: WidgetFilter;
  widgetFilterSort?: WidgetTile[];
}

export interface BrandingAssets {
  customAssets: boolean;
  favicon: string;
  logo: string;
  background: string;
}

export type Platform = 'windows' | 'darwin' | 'linux';
export type WidgetObjectType = 'hosts' | 'services';

/** A click on a tile of a desktop status widget. */
export interface WidgetCall {
  widgetId: string;
  widgetType: WidgetObjectType;
  widgetState: string;
  unhandled: boolean;
}

/** The end of a download that a page asked for. */
export interface FinishedDownload {
  /** Full path of the saved file; empty when there is none. */
  path: string;
  /** Why there is no file: the address isn't in the maker's folder, or the transfer broke off. */
  failure?: 'refused' | 'interrupted';
}

export type HostAction =
  | 'askForCertificatesAgain'
  | 'quit'
  | 'toggleMainWindow'
  | 'closeAllWidgets'
  | 'initializeSettings'
  | 'applySettings'
  | 'showMainWindow'
  | 'holdMainWindow'
  | 'releaseMainWindow'
  | 'enableAutostart'
  | 'disableAutostart';
