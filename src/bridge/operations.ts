import type {
  BrandingAssets,
  Credentials,
  FinishedDownload,
  GlobalSettings,
  HostAction,
  JsonValue,
  Platform,
  ProfileSettings,
  WidgetCall,
  WidgetObjectType,
} from './records';

/**
 * The one table of operations between pages and host. The preload script, the host's handlers, the type of
 * `window.desktopApi` and the fake for tests all follow from it, so that the two ends can't drift apart.
 */

interface Request<Arguments extends unknown[], Answer> {
  kind: 'request';
  signature?: (...parameters: Arguments) => Answer;
}
interface Message<Arguments extends unknown[]> {
  kind: 'message';
  signature?: (...parameters: Arguments) => void;
}
interface Subscription<Content> {
  kind: 'subscription';
  content?: Content;
}

const request = <Arguments extends unknown[], Answer>(): Request<Arguments, Answer> => ({ kind: 'request' });
const message = <Arguments extends unknown[]>(): Message<Arguments> => ({ kind: 'message' });
const subscription = <Content>(): Subscription<Content> => ({ kind: 'subscription' });

export const bridgeOperations = {
  getGlobals: request<[keyPath?: string], GlobalSettings | JsonValue | undefined>(),
  getSettings: request<[], ProfileSettings>(),
  getCredentials: request<[extension: string], Credentials | undefined>(),
  setStore: request<[json: string], true>(),
  setStoreVals: request<[keyPath: string, json: string], true>(),
  provideAuth: request<[authorization: string], void>(),
  getAssets: request<[], BrandingAssets>(),
  getRunningCustomWidgets: request<[], string>(),
  startCustomWidget: request<[key: string], void>(),
  closeSingleCustomWidget: request<[key: string], void>(),
  restartCustomWidget: request<[key: string], void>(),
  closeWidget: request<[key: string], void>(),
  setIntermediateWidgetSize: request<[width: number, height: number, key: string], void>(),
  setWidgetSize: request<[width: number, height: number, key: string], void>(),
  applyDevWidget: request<[key: string], void>(),
  deleteWidgetFile: request<[key: string], void>(),
  openMain: request<[key: string, type: WidgetObjectType, state: string, unhandled: boolean], void>(),
  startLicenseWindow: request<[], void>(),
  rebuildTray: request<[], void>(),
  getPlatform: request<[], Platform>(),
  getLinuxSystem: request<[], string | undefined>(),
  getMacosSystem: request<[], string | undefined>(),
  getPath: request<[name: string], string | undefined>(),
  getAutoStartState: request<[], boolean>(),
  getDownload: request<[url: string], void>(),
  sendMain: message<[action: HostAction]>(),
  download: message<[url: string]>(),
  install: message<[path: string]>(),
  filebrowser: message<[]>(),
  onWidgetCall: subscription<WidgetCall>(),
  onWidgetClose: subscription<string>(),
  onUpdateCounter: subscription<number>(),
  onDownloadCompleted: subscription<FinishedDownload>(),
} as const;

type Operations = typeof bridgeOperations;
export type OperationName = keyof Operations;
type NamesOf<Kind extends string> = {
  [Name in OperationName]: Operations[Name] extends { kind: Kind } ? Name : never;
}[OperationName];
export type RequestName = NamesOf<'request'>;
export type MessageName = NamesOf<'message'>;
export type SubscriptionName = NamesOf<'subscription'>;

type Signature<Name extends RequestName | MessageName> = NonNullable<Operations[Name]['signature']>;
export type OperationArguments<Name extends RequestName | MessageName> = Parameters<Signature<Name>>;
export type OperationAnswer<Name extends RequestName> = ReturnType<Signature<Name>>;
export type EventContent<Name extends SubscriptionName> = NonNullable<Operations[Name]['content']>;

/** What a page finds as `window.desktopApi`. */
export type DesktopApi = {
  [Name in RequestName]: (...parameters: OperationArguments<Name>) => Promise<OperationAnswer<Name>>;
} & {
  [Name in MessageName]: (...parameters: OperationArguments<Name>) => void;
} & {
  [Name in SubscriptionName]: (listener: (event: unknown, content: EventContent<Name>) => void) => void;
} & {
  /** The widget key of a status widget's window; nothing in the main window. */
  readonly key: string | undefined;
};

/** What the host implements: one handler for each request and message, each told who asks. */
export type BridgeHandlers<Sender> = {
  [Name in RequestName]: (
    sender: Sender,
    ...parameters: OperationArguments<Name>
  ) => OperationAnswer<Name> | Promise<OperationAnswer<Name>>;
} & {
  [Name in MessageName]: (sender: Sender, ...parameters: OperationArguments<Name>) => void | Promise<void>;
};

export const channelOf = (name: OperationName): string => `desktop:${name}`;

export function operationNames<Kind extends 'request' | 'message' | 'subscription'>(kind: Kind): NamesOf<Kind>[] {
  return (Object.keys(bridgeOperations) as OperationName[]).filter(
    (name) => bridgeOperations[name].kind === kind,
  ) as NamesOf<Kind>[];
}
