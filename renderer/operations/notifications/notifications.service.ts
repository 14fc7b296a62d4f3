import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { angular, ObjectId, QueryParameters, serverPath, ServerRequests } from '../../shared/requests';
import type { ContactDetails, NotificationListAnswer } from './notifications.records';

@Injectable({ providedIn: 'root' })
export class NotificationsService {
  private readonly requests = inject(ServerRequests);

  getIndex(parameters: QueryParameters): Observable<NotificationListAnswer> {
    return this.requests.read('/notifications/index.json', parameters);
  }

  getServices(parameters: QueryParameters): Observable<NotificationListAnswer> {
    return this.requests.read('/notifications/services.json', parameters);
  }

  getHostNotifications(id: ObjectId, parameters: QueryParameters): Observable<NotificationListAnswer> {
    return this.requests.read(serverPath('/notifications/hostNotification/:id.json', id), parameters);
  }

  getServiceNotifications(id: ObjectId, parameters: QueryParameters): Observable<NotificationListAnswer> {
    return this.requests.read(serverPath('/notifications/serviceNotification/:id.json', id), parameters);
  }
}

@Injectable({ providedIn: 'root' })
export class PopoverContactService {
  private readonly requests = inject(ServerRequests);

  getContact(id: ObjectId): Observable<ContactDetails> {
    return this.requests
      .read<{ contact: { Contact: ContactDetails } }>(serverPath('/contacts/view/:id.json', id), angular, {
        manner: 'told in place',
      })
      .pipe(map(({ contact }) => contact.Contact));
  }
}
