import { Component, inject } from '@angular/core';
import { serviceKind } from '../../monitoring/states';
import { listProviders } from '../../shared/lists';
import { notificationList } from './notification-list';
import { NotificationListComponent } from './notification-list.component';
import { NotificationsService } from './notifications.service';

@Component({
  selector: 'vtx-notifications-index',
  imports: [NotificationListComponent],
  providers: [listProviders],
  template: `<vtx-notification-list [notifications]="notifications" />`,
})
export class NotificationsServicesComponent {
  private readonly service = inject(NotificationsService);
  protected readonly notifications = notificationList(serviceKind, (parameters) =>
    this.service.getServices(parameters),
  );
}
