import { InjectionToken } from '@angular/core';
import type { Observable } from 'rxjs';
import type { WriteResult } from '../../shared/requests';
import type { HostRecord, HostTypesEnum } from '../hosts.records';
import type { SavedHost } from './save-report';

/** Hosts of a module are made with the same form; this is what differs. English texts. */
export interface HostVariant {
  section: string;
  heading: string;
  submitLabel: string;
  /** The kind of object in the toast. */
  title: string;
  /** Its list. */
  list: string;
  /** What a new one starts with. */
  starts: Partial<HostRecord> & { host_type: HostTypesEnum };
  save: (host: HostRecord) => Observable<WriteResult<SavedHost>>;
  /** The page that a new one leads to. */
  next: (id: number) => string;
}

export const hostVariant = new InjectionToken<HostVariant>('hostVariant');
