import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { angular, QueryParameters, serverPath, ServerRequests, WriteResult } from '../../shared/requests';

export type MessageStyle = 'primary' | 'info' | 'success' | 'warning' | 'danger';

export interface MessageOfTheDay {
  id?: number;
  title: string;
  description: string;
  /** BB-code. */
  content: string;
  style: MessageStyle;
  [key: string]: unknown;
}

export interface CurrentMessageOfTheDay {
  messageOtdAvailable?: boolean;
  showMessageAfterLogin?: boolean;
  messageOtd?: MessageOfTheDay;
}

@Injectable({ providedIn: 'root' })
export class MessageOfTheDayService {
  private readonly requests = inject(ServerRequests);

  getCurrentMessageOfTheDay(): Observable<CurrentMessageOfTheDay> {
    return this.requests.read('/angular/message_of_the_day.json', { angular: 'true' }, { manner: 'background' });
  }

  getIndex(parameters: QueryParameters): Observable<unknown> {
    return this.requests.read('/messagesOtd/index.json', { ...angular, ...parameters });
  }

  getEdit(id: number): Observable<MessageOfTheDay> {
    return this.requests
      .read<{ messageOtd: MessageOfTheDay }>(serverPath('/messagesOtd/edit/:id.json', id))
      .pipe(map((answer) => answer.messageOtd));
  }

  addMessageOfTheDay(message: MessageOfTheDay): Observable<WriteResult<unknown>> {
    return this.requests.write('/messagesOtd/add.json', { MessagesOtd: message });
  }

  updateMessageOfTheDay(message: MessageOfTheDay): Observable<WriteResult<MessageOfTheDay>> {
    return this.requests
      .write<{
        messageOtd: MessageOfTheDay;
      }>(serverPath('/messagesOtd/edit/:id.json', message.id), { MessagesOtd: message })
      .pipe(map((result) => (result.success ? { success: true, data: result.data.messageOtd } : result)));
  }

  delete(message: MessageOfTheDay): Observable<unknown> {
    return this.requests
      .send(serverPath('/messagesOtd/delete/:id.json', message.id))
      .pipe(catchError(() => of({ success: false })));
  }
}
