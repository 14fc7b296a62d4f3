import { Component, computed, inject, input } from '@angular/core';
import { hostKind } from '../../monitoring/states';
import { listProviders } from '../../shared/lists';
import { notificationList } from './notification-list';
import { NotificationListComponent } from './notification-list.component';
import { NotificationsService } from './notifications.service';

@Component({
  selector: 'vtx-host-notification',
  imports: [NotificationListComponent],
  providers: [listProviders],
  template: `<vtx-notification-list [notifications]="notifications" [objectId]="hostId()" />`,
})
export class HostNotificationComponent {
  readonly id = input.required<string>();
  protected readonly hostId = computed(() => Number(this.id()));
  private readonly service = inject(NotificationsService);
  protected readonly notifications = notificationList(
    hostKind,
    (parameters) => this.service.getHostNotifications(this.hostId(), parameters),
    { ofOneObject: true },
  );
}
