import { Component, inject } from '@angular/core';
import { hostKind } from '../../monitoring/states';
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
export class NotificationsIndexComponent {
  private readonly service = inject(NotificationsService);
  protected readonly notifications = notificationList(hostKind, (parameters) => this.service.getIndex(parameters));
}
