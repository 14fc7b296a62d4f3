import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of } from 'rxjs';
import { valuesOf } from '../../shared/records';
import type { Option } from '../../shared/records';
import { HostsService } from '../../hosts/hosts.service';

/** The instances that a filter offers. Without an answer the list works all the same. */
export const satelliteOptions = (): Signal<readonly Option[]> =>
  toSignal(
    inject(HostsService)
      .getSatellites()
      .pipe(
        map((satellites) => valuesOf(satellites)),
        catchError(() => of([])),
      ),
    { initialValue: [] },
  );
