import { inject, Injectable, signal } from '@angular/core';
import { NewestRequest } from '../../shared/requests';
import { ObjectOnMap, MapItemBaseService } from '../map-states.service';
import { SummaryView, summaryView } from './summary-view';

/** The summary of the object that the pointer has rested on last. Each map has its own. */
@Injectable()
export class MapSummaryToasterService {
  private readonly states = inject(MapItemBaseService);
  private readonly request = new NewestRequest();
  private readonly current = signal<SummaryView | undefined>(undefined);
  readonly summary = this.current.asReadonly();

  setItemToaster(item: ObjectOnMap, summary: boolean): void {
    this.request.cancel();
    this.request.poll(this.states.getMapsummary(item, summary), {
      next: (answer) => this.current.set(summaryView(item.type, answer.summary)),
    });
  }

  close(): void {
    this.request.cancel();
    this.current.set(undefined);
  }
}
