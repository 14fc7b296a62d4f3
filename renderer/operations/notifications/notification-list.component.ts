import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ObjectHistoryComponent } from '../../monitoring/object-history/object-history.component';
import { hostKind, HoststatusSimpleIconComponent, ServicestatusSimpleIconComponent } from '../../monitoring/states';
import { LabelLinkComponent } from '../../shared/actions';
import { BackButtonDirective } from '../../shared/history';
import { ListPageComponent, PageTab, RowTemplateDirective } from '../../shared/lists';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';
import type { NotificationList } from './notification-list';
import { NotificationReasonTypeComponent } from './notification-reason-type.component';
import { PopoverContactComponent } from './popover-contact.component';

/** Who was told what, and why: of everything, or, with an `objectId`, of one host or service. */
@Component({
  selector: 'vtx-notification-list',
  imports: [
    BackButtonDirective,
    HoststatusSimpleIconComponent,
    LabelLinkComponent,
    ListPageComponent,
    NgTemplateOutlet,
    NotificationReasonTypeComponent,
    ObjectHistoryComponent,
    PopoverContactComponent,
    RowTemplateDirective,
    ServicestatusSimpleIconComponent,
    TranslocoPipe,
  ],
  templateUrl: './notification-list.component.html',
  styles: `
    :host {
      block-size: 100%;
      display: block;
    }

    .contact {
      align-items: center;
      display: flex;

      span {
        line-height: 1.1875rem;
        white-space: normal;
      }
    }
  `,
})
export class NotificationListComponent {
  readonly notifications = input.required<NotificationList>();
  readonly objectId = input<number>();
  protected readonly hostKind = hostKind;
  private readonly permissions = inject(PermissionsService);
  protected readonly maySeeContacts = computed(() => this.permissions.may('contacts.edit'));
  protected readonly tabs = computed((): PageTab[] =>
    this.objectId()
      ? []
      : [
          {
            label: marker('Host notifications'),
            url: '/notifications/index',
            permission: 'notifications.index',
            active: this.notifications().kind === hostKind,
          },
          {
            label: marker('Service notifications'),
            url: '/notifications/services',
            permission: 'notifications.services',
            active: this.notifications().kind !== hostKind,
          },
        ],
  );
}
