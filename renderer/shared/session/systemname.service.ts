import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, catchError, EMPTY, filter, switchMap } from 'rxjs';
import { TitleService } from '../history';
import { ServerRequests } from '../requests';
import { AuthService } from './auth.service';

interface SystemnameAnswer {
  /** The server's own spelling. */
  systenmane: string;
}

/** The name that administrators gave this Vantorix system. */
@Injectable({ providedIn: 'root' })
export class SystemnameService {
  private readonly systemName = new BehaviorSubject('');
  readonly systemName$ = this.systemName.asObservable();

  constructor() {
    const requests = inject(ServerRequests);
    const title = inject(TitleService);
    inject(AuthService)
      .authenticated$.pipe(
        filter((authenticated) => authenticated),
        switchMap(() =>
          requests
            .read<SystemnameAnswer>('/angular/getSystemname.json', {}, { manner: 'background' })
            .pipe(catchError(() => EMPTY)),
        ),
      )
      .subscribe((answer) => {
        this.systemName.next(answer.systenmane);
        title.setSystemName(answer.systenmane);
      });
  }
}
