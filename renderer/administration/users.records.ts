import type { ListOrRecord } from '../shared/records';

export interface TimeZoneEntry {
  group: string;
  value: string;
  name: string;
}

interface DateSettings {
  dateformats: unknown;
  defaultDateFormat: unknown;
  serverTime: string;
  serverTimeZone: string;
}

export interface ServerDateFormats extends DateSettings {
  timezones: Readonly<Record<string, Readonly<Record<string, string>>>>;
}

export interface DateFormats extends DateSettings {
  timezones: TimeZoneEntry[];
}

export interface ContainerPermission {
  user_roles?: ListOrRecord<unknown>;
  [field: string]: unknown;
}

export interface LdapUser {
  userContainerRoleContainerPermissionsLdap?: ListOrRecord<ContainerPermission> | null;
  userContainerRoleContainerPermissionsLdapArray?: ContainerPermission[];
  [field: string]: unknown;
}
