import { inject, Injectable } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import type { StatusCount } from '../../browsers/browsers.service';
import { angular, ServerRequests } from '../../shared/requests';
import type { Widget } from '../dashboards.records';

/** A widget's place in the grid; `id` is the widget's. */
export interface LayoutItem {
  id: string;
  x: number;
  y: number;
  w: number;
  h: number;
}

export interface ResizeEnd {
  layoutItem: LayoutItem;
  layout: readonly LayoutItem[];
}

export interface WelcomeAnswer {
  user_fullname: string;
  userImage?: string | null;
  user_timezone: string;
  server_timezone: string;
  VANTORIX_VERSION: string;
  isCommunityEdition?: boolean;
}

/** All of it formatted by the server. */
export interface DateDetails {
  monthName: string;
  dayNumber: number | string;
  weekday: string;
}

/** What the grid tells all widgets, and the answers that several of them share. */
@Injectable({ providedIn: 'root' })
export class WidgetsService {
  private readonly requests = inject(ServerRequests);
  private readonly resizes = new Subject<ResizeEnd>();
  private readonly layouts = new Subject<readonly LayoutItem[]>();
  private readonly changes = new Subject<void>();
  /** A command has changed hosts or services: what shows them asks again. */
  readonly objectsChanged$ = this.changes.asObservable();
  readonly onResizeEnded$ = this.resizes.asObservable();
  readonly onLayoutUpdated$ = this.layouts.asObservable();

  onResizeEnded(event: ResizeEnd): void {
    this.resizes.next(event);
  }

  onLayoutUpdated(layout: readonly LayoutItem[]): void {
    this.layouts.next(layout);
  }

  /** For the modals of the page, which report whether their commands have gone out. */
  onBrowserModalCompleted(success: boolean): void {
    if (success) this.changes.next();
  }

  loadStatusCount(recursive = true): Observable<StatusCount> {
    return this.requests.read(
      '/angular/statuscount.json',
      { ...angular, recursive },
      { expects: ['hoststatusCount', 'servicestatusCount'] },
    );
  }

  loadWelcomeWidget(): Observable<WelcomeAnswer> {
    return this.requests.read('/dashboards/welcomeWidget.json', {});
  }

  loadTodayWidget({ id }: Widget): Observable<{ dateDetails: DateDetails }> {
    return this.requests.read(
      '/dashboards/todayWidget.json',
      { ...angular, widgetId: id },
      { expects: ['dateDetails'] },
    );
  }
}
