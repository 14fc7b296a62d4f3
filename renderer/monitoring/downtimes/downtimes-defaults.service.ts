import { inject, Injectable } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { angular, FieldErrors, ServerRequests, WriteResult } from '../../shared/requests';

export interface DowntimeDefaults {
  /** Year, month and day separated by commas; `toDateText` makes an input's text of them. */
  js_from: string;
  js_to: string;
  from_time: string;
  to_time: string;
  comment: string;
  duration: number | string;
  downtimetype_id: number | string;
}

export interface DowntimePeriod {
  comment: string;
  from_date: string;
  from_time: string;
  to_date: string;
  to_time: string;
}

const partsOf = (day: string): string[] =>
  String(day)
    .split(',')
    .slice(0, 3)
    .map((part) => part.trim());

/** "2026, 1, 5" becomes "2026-01-05": a date input takes nothing else. Empty for a day that can't be read. */
export function toDateText(day: string): string {
  const [year = '', month = '', date = ''] = partsOf(day);
  const text = `${year.padStart(4, '0')}-${month.padStart(2, '0')}-${date.padStart(2, '0')}`;
  return Number.isNaN(Date.parse(text)) ? '' : text;
}

/** A proposed day goes back as the server wrote it ("2026-1-5"), one that the user has chosen as "2026-01-05". */
export function withProposedDays<Period extends Pick<DowntimePeriod, 'from_date' | 'to_date'>>(
  period: Period,
  proposal: Pick<DowntimeDefaults, 'js_from' | 'js_to'> | undefined,
): Period {
  const sent = (chosen: string, proposed: string | undefined): string =>
    chosen && proposed && chosen === toDateText(proposed) ? partsOf(proposed).join('-') : chosen;
  return {
    ...period,
    from_date: sent(period.from_date, proposal?.js_from),
    to_date: sent(period.to_date, proposal?.js_to),
  };
}

@Injectable({ providedIn: 'root' })
export class DowntimesDefaultsService {
  private readonly requests = inject(ServerRequests);

  getDowntimesDefaultsConfiguration(): Observable<DowntimeDefaults> {
    return this.requests.readMember('defaultValues', '/angular/getDowntimeData.json', angular, {
      expects: ['defaultValues'],
    });
  }

  /** The server's own form of start and end, or, under `Downtime`, what is wrong with the fields. */
  validateDowntimesInput(
    period: DowntimePeriod,
  ): Observable<WriteResult<{ js_start: number | string; js_end: number | string }>> {
    return this.requests
      .write<{ js_start: number | string; js_end: number | string }>(
        '/downtimes/validateDowntimeInputFromAngular.json',
        period,
      )
      .pipe(
        tap((result) => {
          if (!result.success) console.error('The server refused the downtime', result.data);
        }),
      );
  }
}

export const downtimeErrors = (errors: FieldErrors): FieldErrors => {
  const fields = errors['Downtime'];
  return typeof fields === 'object' ? fields : {};
};
