import type { Observable } from 'rxjs';
import type { OptionQuery } from '../../shared/controls';
import type { Option } from '../../shared/records';
import type { WriteResult } from '../../shared/requests';
import type { GroupRecord } from './group-form.records';

/** Objects that belong to a group. Its container decides which there are to choose from. */
export interface GroupMembers {
  /** The record's list of their ids. */
  field: string;
  label: string;
  required?: boolean;
  /** They come in groups of their own. */
  grouped?: boolean;
  /** One that reads the query searches on the server. */
  load: (containerId: number, query: OptionQuery) => Observable<readonly object[]>;
}

/** A kind of group: contacts, hosts or services. Each screen provides its own for `vtx-group-form`. */
export abstract class GroupDefinition<Group extends GroupRecord = GroupRecord> {
  abstract readonly texts: {
    section: string;
    newHeading: string;
    heading: string;
    newSubmitLabel: string;
    submitLabel: string;
    /** Above the toast after a save. */
    title: string;
  };
  abstract readonly icon: string;
  abstract readonly list: string;
  abstract readonly members: readonly GroupMembers[];
  /** The record's field with the group's address on the web. */
  readonly address?: { field: string; label: string };
  readonly tagsId?: string;

  abstract fresh(): Group;
  abstract load(id: string): Observable<Group>;
  abstract save(group: Group): Observable<WriteResult<{ id: number }>>;
  abstract loadContainers(): Observable<{ containers: Option[] }>;
}
