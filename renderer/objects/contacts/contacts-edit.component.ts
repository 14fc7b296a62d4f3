import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { MultiSelectComponent } from '../../shared/controls';
import { FieldComponent, FormFieldComponent, FormPageComponent } from '../../shared/forms';
import { Translator } from '../../shared/translation/translator.service';
import { ContactFieldsComponent } from './contact-fields.component';
import { ContactForm } from './contact-form';

/** For new contacts, too. */
@Component({
  selector: 'vtx-contacts-edit',
  imports: [
    ContactFieldsComponent,
    FieldComponent,
    FormFieldComponent,
    FormPageComponent,
    MultiSelectComponent,
    TranslocoPipe,
  ],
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
          @if (contact.areContainersChangeable()) {
            <vtx-form-field
              label="Containers"
              [required]="contact.required().length === 0"
              [multiSelect]="contact.state.fields.containers._ids"
              [options]="contact.containers"
              [caution]="contact.containerIds().length ? '' : 'Please select a container.'"
            />
          } @else {
            <vtx-field for="fixed-containers" [label]="'Containers' | transloco">
              <vtx-multi-select
                id="fixed-containers"
                disabled
                [options]="contact.containers"
                [value]="contact.state.record().containers._ids"
              />
            </vtx-field>
          }
          @if (contact.required().length > 0) {
            <vtx-field for="required-containers" [label]="'Required containers' | transloco">
              <vtx-multi-select
                id="required-containers"
                disabled
                [options]="requiredOptions()"
                [value]="contact.required()"
              />
            </vtx-field>
          }
        </div>
      </div>
      <vtx-contact-fields [contact]="contact" [tests]="id() ? 'connection' : 'permission'" />
    </vtx-form-page>
  `,
})
export class ContactsEditComponent {
  readonly id = input<string>();
  private readonly translator = inject(Translator);
  protected readonly contact = new ContactForm({ id: this.id });
  protected readonly requiredOptions = computed(() =>
    this.contact.required().map((key, place) => ({
      key,
      value: `${this.contact.requiredNames()[place] ?? this.translator.translate('RESTRICTED CONTAINER')} 🔐`,
    })),
  );
}
