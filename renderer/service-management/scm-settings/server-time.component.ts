import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { catchError, EMPTY } from 'rxjs';
import { TimezoneService } from '../../shared/time/timezone.service';

/** Deadlines are times of the server, which may stand in another zone. Shows nothing until the server has told its time. */
@Component({
  selector: 'vtx-server-time',
  imports: [TranslocoPipe],
  template: `
    @if (timezone(); as timezone) {
      {{ 'Server timezone is:' | transloco }} <b>{{ timezone.server_timezone }}.</b>
      {{ 'Current server time:' | transloco }} <b>{{ timezone.server_time }}</b>
    }
  `,
  host: { class: 'form-text' },
})
export class ServerTimeComponent {
  protected readonly timezone = toSignal(
    inject(TimezoneService)
      .getTimezoneConfiguration()
      .pipe(catchError(() => EMPTY)),
  );
}
