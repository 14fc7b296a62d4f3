import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { CopyField, copyForm, CopyPageComponent, CopyRow } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import { ContactsService } from './contacts.service';

interface ContactCopyRow extends CopyRow {
  Source: { id: number; name: string };
}

@Component({
  selector: 'vtx-contacts-copy',
  imports: [CopyPageComponent],
  template: `
    <vtx-copy-page
      section="Contacts"
      subheading="Copy contact/s"
      icon="fa-solid fa-user"
      sourceLabel="Source contact:"
      fallback="/contacts/index"
      model="Contact"
      submitLabel="Copy contacts"
      [form]="form"
      [fields]="fields"
    />
  `,
})
export class ContactsCopyComponent {
  readonly ids = input.required<string>();
  private readonly contacts = inject(ContactsService);
  protected readonly fields: CopyField<ContactCopyRow>[] = [
    { name: 'name', label: marker('Name'), help: marker('Name of the new contact'), required: true },
    { name: 'description', label: marker('Description') },
    { name: 'email', label: marker('Email'), kind: 'email', required: true },
    { name: 'phone', label: marker('Phone'), required: true },
  ];
  protected readonly form = copyForm<ContactCopyRow>({
    ids: this.ids,
    load: (ids) =>
      this.contacts.getContactsCopy(ids).pipe(
        map((contacts) =>
          contacts.map(({ Contact: { id, name, description, email, phone } }) => ({
            Source: { id, name },
            Contact: { name, description, email, phone },
            Error: null,
          })),
        ),
      ),
    save: (rows) => this.contacts.saveContactsCopy(rows),
    fallback: '/contacts/index',
  });
}
