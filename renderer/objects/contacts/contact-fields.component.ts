import { Component, input } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { SelectComponent } from '../../shared/controls';
import { FieldComponent, FormFieldComponent, MacrosComponent, RowListComponent } from '../../shared/forms';
import { PermissionDirective } from '../../shared/permissions/permission.directive';
import { ObjectTypesEnum } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { sentence } from '../../shared/translation/sentence.component';
import type { ContactForm } from './contact-form';
import { PushTestComponent } from './push-test.component';

/** Who a contact is, what it is told of and how: everything but its containers. */
@Component({
  selector: 'vtx-contact-fields',
  imports: [
    FieldComponent,
    FormField,
    FormFieldComponent,
    MacrosComponent,
    PermissionDirective,
    PushTestComponent,
    RouterLink,
    RowListComponent,
    SelectComponent,
    sentence,
    TranslocoPipe,
  ],
  templateUrl: './contact-fields.component.html',
  styleUrl: './contact-fields.component.scss',
})
export class ContactFieldsComponent {
  readonly contact = input.required<ContactForm>();
  /** Below the field for the address. */
  readonly emailNote = input('');
  /** Push messages can be tried: only a contact that exists holds the connection for it. */
  readonly tests = input<'permission' | 'connection' | 'nothing'>('nothing');
  protected readonly kinds = [
    {
      name: 'host',
      enabled: 'host_notifications_enabled',
      push: 'host_push_notifications_enabled',
      heading: marker('Notification (Hosts)'),
      icon: 'fa-solid fa-desktop',
      states: [
        { name: 'notify_host_recovery', label: marker('Recovery'), dot: 'bg-up' },
        { name: 'notify_host_down', label: marker('Down'), dot: 'bg-down' },
        { name: 'notify_host_unreachable', label: marker('Unreachable'), dot: 'bg-unreachable' },
        { name: 'notify_host_flapping', label: marker('Flapping'), dot: 'bg-primary' },
        { name: 'notify_host_downtime', label: marker('Downtime'), dot: 'bg-primary' },
      ],
    },
    {
      name: 'service',
      enabled: 'service_notifications_enabled',
      push: 'service_push_notifications_enabled',
      heading: marker('Notification (Services)'),
      icon: 'fa-solid fa-gears',
      states: [
        { name: 'notify_service_recovery', label: marker('Recovery'), dot: 'bg-ok' },
        { name: 'notify_service_warning', label: marker('Warning'), dot: 'bg-warning' },
        { name: 'notify_service_critical', label: marker('Critical'), dot: 'bg-critical' },
        { name: 'notify_service_unknown', label: marker('Unknown'), dot: 'bg-unknown' },
        { name: 'notify_service_flapping', label: marker('Flapping'), dot: 'bg-primary' },
        { name: 'notify_service_downtime', label: marker('Downtime'), dot: 'bg-primary' },
      ],
    },
  ] as const;
  protected readonly newVariable = () => ({
    name: '',
    value: '',
    password: 0,
    objecttype_id: ObjectTypesEnum.CONTACT,
  });
}
