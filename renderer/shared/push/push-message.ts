import { isUuid } from '../requests';

export enum PushMessageType {
  ConnectionEstablished = 'ConnectionEstablished',
  KeepAlive = 'KeepAlive',
  ResponseError = 'Error',
  ExportStatus = 'ExportStatus',
  RegisterBrowserPushNotification = 'RegisterBrowserPushNotification',
  ProcessPushNotification = 'ProcessPushNotification',
  TestPushNotification = 'TestPushNotification',
}

/** One JSON text per message, in both directions. */
export interface PushMessage {
  type: PushMessageType | string;
  message: string;
  payload?: Record<string, unknown>;
}

export interface PushConfiguration {
  websocket: {
    'PUSH_NOTIFICATIONS.URL': string;
    /** The push server's access value: used for the connection, never stored. */
    'SUDO_SERVER.API_KEY': string;
  };
  user?: { id: number; hasPushContact: boolean };
}

export function connectionAddress({ websocket, user }: PushConfiguration, browserUuid: string): string {
  return `${websocket['PUSH_NOTIFICATIONS.URL']}?userId=${user?.id ?? 0}&browserUuid=${browserUuid}`;
}

/** The page of the object that a notification is about. */
export function notificationTarget(payload: Record<string, unknown>): string | undefined {
  const { type, hostUuid, serviceUuid } = payload;
  if (type === 'service' && typeof serviceUuid === 'string' && isUuid(serviceUuid)) {
    return `/services/browser/${serviceUuid}`;
  }
  return typeof hostUuid === 'string' && isUuid(hostUuid) ? `/hosts/browser/${hostUuid}` : undefined;
}
