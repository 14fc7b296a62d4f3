import { Component, input } from '@angular/core';
import { ContainerChoiceComponent } from '../../shared/containers/choice';
import { FormPageComponent } from '../../shared/forms';
import { ContactFieldsComponent } from './contact-fields.component';
import { ContactForm } from './contact-form';

/** For new contacts, too. */
@Component({
  selector: 'vtx-contacts-edit',
  imports: [ContactFieldsComponent, ContainerChoiceComponent, FormPageComponent],
  template: `
    <vtx-form-page
      section="Contacts"
      icon="fa-solid fa-user"
      heading="Edit contact:"
      newHeading="Create new contact"
      submitLabel="Update contact"
      newSubmitLabel="Create contact"
      fallback="/contacts/index"
      [subheading]="contact.state.record().name"
      [uuid]="contact.state.record().uuid"
      [form]="contact.state"
    >
      <div class="card">
        <div class="card-body vtx-fields">
          <vtx-container-choice
            [choice]="contact.containers"
            [field]="contact.state.fields.containers._ids"
            [requiredBy]="{ url: '/contacts/usedBy/' + id(), permission: 'contacts.usedBy' }"
          />
        </div>
      </div>
      <vtx-contact-fields [contact]="contact" [tests]="id() ? 'connection' : 'permission'" />
    </vtx-form-page>
  `,
})
export class ContactsEditComponent {
  readonly id = input<string>();
  protected readonly contact = new ContactForm({ id: this.id });
}
