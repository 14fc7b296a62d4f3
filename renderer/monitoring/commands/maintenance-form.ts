import { inject } from '@angular/core';
import { map, Observable, tap } from 'rxjs';
import type { WriteResult } from '../../shared/requests';
import { Translator } from '../../shared/translation/translator.service';
import {
  DowntimeDefaults,
  downtimeErrors,
  DowntimesDefaultsService,
  toDateText,
  withProposedDays,
} from '../downtimes/downtimes-defaults.service';
import type { Maintenance } from './command-modals';
import type { ExternalCommand } from './external-command';

export interface MaintenanceForm {
  load: () => Observable<Partial<Maintenance>>;
  validate: (values: Maintenance) => Observable<WriteResult<Partial<ExternalCommand>>>;
}

/** How a maintenance form gets its defaults, and what has to be asked before the commands may go out. */
export function maintenanceForm({ translateComment }: { translateComment: boolean }): MaintenanceForm {
  const defaults = inject(DowntimesDefaultsService);
  const translator = inject(Translator);
  let proposal: DowntimeDefaults | undefined;
  return {
    load: () =>
      defaults.getDowntimesDefaultsConfiguration().pipe(
        tap((values) => (proposal = values)),
        map(({ js_from, js_to, from_time, to_time, comment, downtimetype_id }) => ({
          from_date: toDateText(js_from),
          to_date: toDateText(js_to),
          from_time,
          to_time,
          comment: translateComment && comment ? translator.translate(comment) : comment,
          downtimetype_id: Number(downtimetype_id),
        })),
      ),
    validate: ({ comment, from_date, from_time, to_date, to_time }) =>
      defaults
        .validateDowntimesInput(withProposedDays({ comment, from_date, from_time, to_date, to_time }, proposal))
        .pipe(
          map((result): WriteResult<Partial<ExternalCommand>> => {
            if (result.success)
              return { success: true, data: { start: result.data.js_start, end: result.data.js_end } };
            // The server can say it under both names
            const { from, to, ...errors } = downtimeErrors(result.data);
            if (from) errors['from_date'] ??= from;
            if (to) errors['to_date'] ??= to;
            return { success: false, data: errors };
          }),
        ),
  };
}
