import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { asLists, Option } from '../../shared/records';
import { angular, ControllerRequests, ObjectId, ServerRequests } from '../../shared/requests';
import type { UsingObjects } from '../../shared/used-by';
import type {
  ContactCopySource,
  ContactEditAnswer,
  ContactListAnswer,
  ContactRecord,
  LdapConfiguration,
  LdapUser,
  NotificationCommands,
} from './contacts.records';

/** The one client of the server's contacts controller. */
@Injectable({ providedIn: 'root' })
export class ContactsService {
  private readonly requests = inject(ServerRequests);
  private readonly contacts = new ControllerRequests('contacts', 'Contact');

  readonly getIndex = this.contacts.index<ContactListAnswer>;
  readonly add = this.contacts.add<ContactRecord>;
  readonly updateContact = this.contacts.edit<ContactRecord>;
  readonly delete = this.contacts.delete;
  readonly getContactsCopy = this.contacts.copySources<ContactCopySource>;
  readonly saveContactsCopy = this.contacts.saveCopies;
  readonly usedBy = this.contacts.usedBy<{ contact: { name: string }; objects: UsingObjects; total: number }>;
  readonly loadContainers = this.contacts.loadContainers;

  getEdit(id: ObjectId): Observable<ContactEditAnswer> {
    return this.contacts
      .one<ContactEditAnswer>(id)
      .pipe(map((answer) => ({ ...answer, contact: { Contact: asLists(answer.contact.Contact, 'customvariables') } })));
  }

  loadUsersByContainerId(body: { containerIds: readonly number[] }): Observable<{ users: Option[] }> {
    return this.requests.send('/contacts/loadUsersByContainerId.json', body);
  }

  loadTimeperiods(body: { container_ids: readonly number[] }): Observable<{ timeperiods: Option[] }> {
    return this.requests.send('/contacts/loadTimeperiods.json', body);
  }

  loadCommands(): Observable<NotificationCommands> {
    return this.requests.read('/contacts/loadCommands.json');
  }

  loadLdapUserByString(samaccountname: string): Observable<{ ldapUsers: LdapUser[] }> {
    return this.requests
      .read<{ ldapUsers: LdapUser[] }>('/contacts/loadLdapUserByString.json', { ...angular, samaccountname })
      .pipe(map((answer) => asLists(answer, 'ldapUsers')));
  }

  ldapConfiguration(): Observable<LdapConfiguration> {
    return this.requests.read('/angular/ldap_configuration.json', angular, { expects: ['ldapConfig'] });
  }
}
