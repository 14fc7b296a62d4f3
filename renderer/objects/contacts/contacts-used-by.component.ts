import { Component, computed, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { usingKinds } from '../../monitoring/used-by/using-kinds';
import { UsedByPageComponent, UsingObject } from '../../shared/used-by';
import { ContactsService } from './contacts.service';

const containerOf = (row: UsingObject): number =>
  Number((row['container'] as { parent_id?: number } | undefined)?.parent_id ?? row['container_id']);

@Component({
  selector: 'vtx-contacts-used-by',
  imports: [UsedByPageComponent],
  template: `
    <vtx-used-by-page
      one="Contact"
      many="Contacts"
      unused="This contact is not used by any object"
      icon="fa-solid fa-user"
      listUrl="/contacts/index"
      [sections]="sections"
      [usedBy]="load"
      [isLocked]="isLocked"
    />
  `,
})
export class ContactsUsedByComponent {
  readonly id = input.required<string>();
  /** The containers that the contact can't leave because of what uses it there: from the address. */
  readonly containerIds = input<string | readonly string[]>();
  private readonly contacts = inject(ContactsService);
  private readonly locked = computed(() =>
    [this.containerIds() ?? []].flat().flatMap((ids) => ids.split(',').map(Number)),
  );
  protected readonly sections = usingKinds(
    'contactgroups',
    'hosttemplates',
    'servicetemplates',
    'hosts',
    'services',
    'hostescalations',
    'serviceescalations',
  );
  protected readonly load = () =>
    this.contacts
      .usedBy(this.id())
      .pipe(map(({ contact, objects, total }) => ({ name: contact.name, objects, total })));
  protected readonly isLocked = (row: UsingObject, { key }: { key: string }): boolean =>
    key !== 'Services' && this.locked().includes(containerOf(row));
}
