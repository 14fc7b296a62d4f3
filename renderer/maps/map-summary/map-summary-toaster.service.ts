import { inject, Injectable } from '@angular/core';
import { map } from 'rxjs';
import type { SummaryView } from '../../monitoring/state-summary';
import { type Area, ToastDetails } from '../../shared/overlays';
import { ObjectOnMap, MapItemBaseService } from '../map-states.service';
import { summaryView } from './summary-view';

/** The summary of the object that the pointer has rested on last. Each map has its own. */
@Injectable()
export class MapSummaryToasterService {
  private readonly states = inject(MapItemBaseService);
  readonly details = new ToastDetails<SummaryView | undefined>();

  setItemToaster(item: ObjectOnMap, summary: boolean, beside?: Area): void {
    this.details.ask(
      this.states.getMapsummary(item, summary).pipe(map((answer) => summaryView(item.type, answer.summary))),
      beside,
    );
  }
}
