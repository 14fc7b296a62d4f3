import { Component, computed, inject, input } from '@angular/core';
import { serviceKind } from '../../monitoring/states';
import { listProviders } from '../../shared/lists';
import { notificationList } from './notification-list';
import { NotificationListComponent } from './notification-list.component';
import { NotificationsService } from './notifications.service';

@Component({
  selector: 'vtx-service-notification',
  imports: [NotificationListComponent],
  providers: [listProviders],
  template: `<vtx-notification-list [notifications]="notifications" [objectId]="serviceId()" />`,
})
export class ServiceNotificationComponent {
  readonly id = input.required<string>();
  protected readonly serviceId = computed(() => Number(this.id()));
  private readonly service = inject(NotificationsService);
  protected readonly notifications = notificationList(
    serviceKind,
    (parameters) => this.service.getServiceNotifications(this.serviceId(), parameters),
    { ofOneObject: true },
  );
}
