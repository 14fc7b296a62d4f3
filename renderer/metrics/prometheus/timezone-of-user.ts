import { inject } from '@angular/core';
import { Loaded } from '../../shared/loaders';
import { TimezoneRecord, TimezoneService } from '../../shared/time';

/** For the graphs of a list; the list loads it again along with its rows. */
export function timezoneOfUser(): Loaded<TimezoneRecord> {
  const timezones = inject(TimezoneService);
  return new Loaded({ load: () => timezones.getTimezoneConfiguration(), retryEvery: 30_000 });
}
