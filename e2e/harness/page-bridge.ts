import { operationNames, type OperationName } from '../../src/bridge/operations';
import type { JsonValue, ProfileSettings } from '../../src/bridge/records';

/**
 * A bridge object without a host behind it: enough to look at screens in a plain browser. Settings live as long as the
 * page; operations of windows and widgets do nothing.
 */
export interface PageBridgeSettings {
  server: string;
  key: string;
  /** 0 light, 1 dark. */
  colourMode: number;
}

declare const pageBridgeSettings: PageBridgeSettings;

const profile: ProfileSettings = {
  initialized: true,
  installedVersion: '5.9.0',
  timerInterval: 60,
  activateWindowPositionStorage: true,
  activateWidgetPositionStorage: true,
  manualDarkMode: pageBridgeSettings.colourMode,
  credentials: { path: pageBridgeSettings.server, apikey: pageBridgeSettings.key, remember: true },
};
const selectedSettings = { name: 'Default Setting', fileextension: 'RGVmYXVsdCBTZXR0aW5n' };

function setValue(keyPath: string, value: JsonValue): void {
  const names = keyPath.split('.');
  const last = names.pop() ?? '';
  let place = profile as Record<string, unknown>;
  for (const name of names) place = (place[name] ??= {}) as Record<string, unknown>;
  place[last] = value;
}

const answers: Partial<Record<OperationName, (...parameters: string[]) => unknown>> = {
  getGlobals: () => ({ initialized: true, settingObjects: [selectedSettings], selectedSettings }),
  getSettings: () => structuredClone(profile),
  getCredentials: () => structuredClone(profile.credentials),
  setStore: (json) => Object.assign(profile, JSON.parse(json ?? '{}')) && true,
  setStoreVals: (keyPath, json) => {
    setValue(keyPath ?? '', JSON.parse(json ?? 'null') as JsonValue);
    return true;
  },
  getAssets: () => ({
    customAssets: false,
    favicon: 'favicon.png',
    logo: 'vantorix-logo-url.png',
    background: 'login.jpg',
  }),
  getRunningCustomWidgets: () => '[]',
  getPlatform: () => 'linux',
  getAutoStartState: () => false,
};

const api: Record<string, unknown> = { key: undefined };
for (const name of operationNames('request')) {
  api[name] = (...parameters: string[]) => Promise.resolve(answers[name]?.(...parameters));
}
for (const name of [...operationNames('message'), ...operationNames('subscription')]) api[name] = () => undefined;
if (window === window.top) Object.assign(window, { desktopApi: api });
