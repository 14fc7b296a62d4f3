import { inject, Injectable } from '@angular/core';
import { map } from 'rxjs';
import { ToastDetails } from '../../shared/overlays';
import { valuesOf } from '../../shared/records';
import type { LocationSummary } from '../geographic-map.records';
import { LocationView, locationView } from './location-view';
import { OpenstreetmapService } from './openstreetmap.service';

/** The states behind the hexagon that was clicked last. */
@Injectable()
export class OpenstreetmapToasterService {
  private readonly openstreetmap = inject(OpenstreetmapService);
  readonly details = new ToastDetails<LocationView[]>();

  setContainerIdsToaster(ids: readonly number[]): void {
    this.details.clear();
    if (ids.length === 0) return;
    this.details.ask(
      this.openstreetmap
        .loadOpenstreetMapSumaryState(ids)
        .pipe(map(({ summary }) => valuesOf<LocationSummary>(summary).map(locationView))),
    );
  }
}
