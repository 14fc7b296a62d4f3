import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

export interface WidgetTitle {
  id: string;
  title: string;
}

/** Opens the page's one modal for titles from any card. */
@Injectable({ providedIn: 'root' })
export class DashboardRenameWidgetService {
  private readonly events = new Subject<WidgetTitle>();
  readonly event$ = this.events.asObservable();

  toggleRenameWidgetModal(widget: WidgetTitle): void {
    this.events.next(widget);
  }
}
