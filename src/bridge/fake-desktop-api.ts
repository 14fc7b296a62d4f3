import {
  operationNames,
  type DesktopApi,
  type EventContent,
  type OperationName,
  type SubscriptionName,
} from './operations';

export interface RecordedCall {
  name: OperationName;
  parameters: unknown[];
}

export type FakeDesktopApi = DesktopApi & {
  /** Every request and message of the page, in their order. */
  readonly calls: RecordedCall[];
  /** The parameters of each call of one operation. */
  callsOf(name: OperationName): unknown[][];
  /** Plays an event of the host to all listeners of the page. */
  fire<Name extends SubscriptionName>(name: Name, content: EventContent<Name>): void;
};

/** What a host with an empty profile answers. */
const defaultAnswers: { [Name in OperationName]?: unknown } = {
  getGlobals: {},
  getSettings: {},
  setStore: true,
  setStoreVals: true,
  getAssets: {
    customAssets: false,
    favicon: '/static/favicon.png',
    logo: 'vantorix-logo-url.png',
    background: 'login.jpg',
  },
  getRunningCustomWidgets: '[]',
  getPlatform: 'linux',
  getAutoStartState: false,
};

/** Stands in for `window.desktopApi` in tests of pages. `overrides` replaces single members. */
export function createFakeDesktopApi(overrides: Partial<DesktopApi> = {}): FakeDesktopApi {
  const calls: RecordedCall[] = [];
  const listeners = new Map<SubscriptionName, Array<(event: unknown, content: unknown) => void>>();
  const members: Record<string, unknown> = { key: overrides.key };

  const recorded = (name: OperationName, answer: (...parameters: unknown[]) => unknown) => {
    const own = overrides[name] as ((...parameters: unknown[]) => unknown) | undefined;
    members[name] = (...parameters: unknown[]) => {
      calls.push({ name, parameters });
      return (own ?? answer)(...parameters);
    };
  };
  for (const name of operationNames('request')) recorded(name, () => Promise.resolve(defaultAnswers[name]));
  for (const name of operationNames('message')) recorded(name, () => undefined);
  for (const name of operationNames('subscription')) {
    members[name] =
      overrides[name] ??
      ((listener: (event: unknown, content: unknown) => void) => {
        listeners.set(name, [...(listeners.get(name) ?? []), listener]);
      });
  }

  return Object.assign(members, {
    calls,
    callsOf: (name: OperationName) => calls.filter((call) => call.name === name).map((call) => call.parameters),
    fire: (name: SubscriptionName, content: unknown) => {
      for (const listener of listeners.get(name) ?? []) listener({}, content);
    },
  }) as unknown as FakeDesktopApi;
}
