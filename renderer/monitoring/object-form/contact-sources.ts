import type { PermissionPath } from '../../shared/permissions/check-permission';
import type { IdList } from './checked-object';

export interface ContactSet {
  contacts: IdList;
  contactgroups: IdList;
}

/** An object that contacts can come from. */
export interface ContactSource {
  label: string;
  isSource: boolean;
  route: string;
  objectId: number;
  permission: PermissionPath;
}

/** Where an object's contacts come from, and which they are there. */
export interface InheritedContacts {
  sources: readonly ContactSource[];
  contacts: ContactSet | undefined;
}

export const noInheritedContacts: InheritedContacts = { sources: [], contacts: undefined };

export const isInherited = ({ sources }: InheritedContacts): boolean => sources.some(({ isSource }) => isSource);
