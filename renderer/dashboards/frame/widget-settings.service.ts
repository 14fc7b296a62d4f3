import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Inseparable } from '../../shared/forms';
import { angular, QueryParameters, ServerRequests, WriteResult } from '../../shared/requests';

/**
 * The server's side of one widget type: its settings, kept under the widget's id, and mostly the data along with them.
 * A type is a few lines: its path, and where it differs.
 *
 *     @Injectable({ providedIn: 'root' })
 *     export class NoticeWidgetService extends WidgetSettingsService<NoticeAnswer, NoticeConfig> {
 *       readonly path = '/dashboards/noticeWidget.json';
 *     }
 */
export abstract class WidgetSettingsService<Answer, Config extends object> {
  abstract readonly path: string;
  /** More of a load's query, where one path serves two types: `{ type: 'hosts' }`. */
  protected readonly query: QueryParameters = {};
  /** What an answer must have: without it the load has failed, and no count reads 0. */
  protected readonly expects: readonly string[] = [];
  /** Settings that only make sense with each other, such as a column and the direction that it is sorted in. */
  readonly inseparable: Inseparable<Config> = [];
  /** Where a save names the widget: in the query, or in the body as `Widget: { id }`. */
  protected readonly idTravels: 'in the query' | 'in the body' = 'in the query';
  protected readonly requests = inject(ServerRequests);

  /** Stand in for what the server's record lacks; a group that it has replaces the whole default group. */
  protected defaults(): Partial<Config> {
    return {};
  }

  configOf(answer: Answer): Config {
    return { ...this.defaults(), ...(answer as { config?: Config }).config } as Config;
  }

  /** A save's body; gauges name the fields that they send. */
  protected bodyOf(widgetId: string, config: Config): object {
    return this.idTravels === 'in the body' ? { ...config, Widget: { id: widgetId } } : config;
  }

  loadWidgetConfig(widgetId: string): Observable<Answer> {
    return this.requests.read(this.path, { ...angular, widgetId, ...this.query }, { expects: this.expects });
  }

  saveWidgetConfig(widgetId: string, config: Config): Observable<WriteResult<unknown>> {
    const query = this.idTravels === 'in the body' ? angular : { ...angular, widgetId };
    return this.requests.write(this.path, this.bodyOf(widgetId, config), query);
  }
}
