import type { JsonRecord, SettingsProfile } from '../bridge/records';

export const defaultProfile: SettingsProfile = {
  name: 'Default Setting',
  fileextension: 'RGVmYXVsdCBTZXR0aW5n',
};

export const globalDefaults = (): JsonRecord => ({
  initialized: true,
  settingObjects: [{ ...defaultProfile }, { name: 'New Profile ...', fileextension: 'new' }],
  selectedSettings: { ...defaultProfile },
  enableBetaUpdates: false,
});

/** Written at every start, whatever the profile holds. */
export const startValues = (): JsonRecord => ({
  signedin: false,
  newVersionHintWasDisplayedTemporary: false,
  newVersionCheckOnAppStartExecuted: false,
});

const listDefaults = { limit: 0, paging_interval: 0 };
const acknowledgementDefaults = {
  show_acknowledged: false,
  show_not_acknowledged: false,
  show_downtime: false,
  show_not_downtime: false,
};
const orderDefaults = () => ({ order_by: '', order_direction: 'asc', keywords: [], not_keywords: [] });

/** Written once, when a profile is first started. */
export const firstStartValues = (platform: NodeJS.Platform): JsonRecord => ({
  disable_gpu: platform === 'linux',
  timerInterval: 60,
  'widget-signin-timeout': 2000,
  closeToTray: false,
  usePaginating: false,
  activateWindowPositionStorage: true,
  activateWidgetPositionStorage: true,
  enablePushNotifications: false,
  manualDarkMode: 2,
  hostlistSettings: {
    ...listDefaults,
    ...acknowledgementDefaults,
    show_unreachable: false,
    show_down: false,
    show_up: false,
    host_name_filter: '',
    host_output_filter: '',
    ...orderDefaults(),
  },
  servicelistSettings: {
    ...listDefaults,
    ...acknowledgementDefaults,
    show_unknown: false,
    show_critical: false,
    show_warning: false,
    show_ok: false,
    host_name_filter: '',
    service_name_filter: '',
    ...orderDefaults(),
  },
  // Stored profiles and the lists read the misspelt names
  widgetFilter: {
    allDownHosts: true,
    allUnreachableHosts: true,
    allWarningServices: true,
    allCriticalServices: true,
    allUnknownServices: true,
    onlyDowntimedHosts: false,
    onlyAchnowledgedHosts: false,
    onlyNotDowntimedHosts: false,
    onlyNotAchnowledgedHosts: false,
    onlyDowntimedServices: false,
    onlyAchnowledgedServices: false,
    onlyNotDowntimedServices: false,
    onlyNotAchnowledgedServices: false,
    hostKeywords: [],
    hostNotKeywords: [],
    serviceKeywords: [],
    serviceNotKeywords: [],
  },
  widgetFilterSort: [
    { name: 'WARNING', color: '#f0ad4e', width: '70px', widgetTemplateObjectId: 'widget_services_warning' },
    { name: 'CRITICAL', color: '#c9302c', width: '68px', widgetTemplateObjectId: 'widget_services_critical' },
    { name: 'UNKNOWN', color: '#777', width: '77px', widgetTemplateObjectId: 'widget_services_unknown' },
    { name: 'DOWN', color: '#c9302c', width: '48px', widgetTemplateObjectId: 'widget_hosts_down' },
    { name: 'UNREACHABLE', color: '#777', width: '106px', widgetTemplateObjectId: 'widget_hosts_unreachable' },
  ],
});
