import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ServerRequests } from '../../shared/requests';

@Injectable({ providedIn: 'root' })
export class ChangeLanguageService {
  private readonly requests = inject(ServerRequests);

  /** Stores the language in the user's profile. The header's menu changes the running page only. */
  changeBackendLanguage(code: string): Observable<unknown> {
    return this.requests.send('/profile/updateI18n.json', { i18n: code });
  }
}
