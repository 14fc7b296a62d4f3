import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import type { Option } from '../../shared/records';
import { ControllerRequests, ObjectId, serverPath, ServerRequests } from '../../shared/requests';
import type {
  ContactgroupCopySource,
  ContactgroupListAnswer,
  ContactgroupRecord,
  ContactgroupUsedBy,
} from './contactgroups.records';

/** The one client of the server's contact groups controller. */
@Injectable({ providedIn: 'root' })
export class ContactgroupsService {
  private readonly requests = inject(ServerRequests);
  private readonly contactgroups = new ControllerRequests('contactgroups', 'Contactgroup');

  readonly getIndex = this.contactgroups.index<ContactgroupListAnswer>;
  readonly getEdit = this.contactgroups.one<{ contactgroup: { Contactgroup: ContactgroupRecord } }>;
  readonly add = this.contactgroups.add<ContactgroupRecord>;
  readonly updateContactgroup = this.contactgroups.edit<ContactgroupRecord>;
  readonly delete = this.contactgroups.delete;
  readonly getContactgroupsCopy = this.contactgroups.copySources<ContactgroupCopySource>;
  readonly saveContactgroupsCopy = this.contactgroups.saveCopies;
  readonly usedBy = this.contactgroups.usedBy<ContactgroupUsedBy>;
  readonly loadContainers = this.contactgroups.loadContainers;

  getContactsByContainerId(containerId: ObjectId): Observable<Option[]> {
    return this.requests
      .send<{ contacts: Option[] }>(serverPath('/contactgroups/loadContacts/:id.json', containerId))
      .pipe(map(({ contacts }) => contacts));
  }
}
