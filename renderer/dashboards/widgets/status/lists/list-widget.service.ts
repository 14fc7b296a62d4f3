import type { Observable } from 'rxjs';
import type { ObjectState } from '../../../../monitoring/states';
import type { ListAnswer, SortDirection } from '../../../../shared/lists';
import { valuesOf } from '../../../../shared/records';
import { angular, QueryParameters } from '../../../../shared/requests';
import { blankSettings, FilteredWidgetService, widgetRequest } from '../../status-filter';
import type { WidgetColumn } from './list-columns';
import type { ListWidgetRow } from './list-widget-row';

/** The settings of a list that turns its pages by itself. What it filters by stands beside them. */
export interface ListWidgetConfig {
  /** The pages turn. */
  useScroll: boolean;
  /** Milliseconds from page to page. */
  scroll_interval: number;
  sort?: string;
  direction?: SortDirection;
}

export interface CountedAlerts {
  state: ObjectState | undefined;
  count: number;
  unit: string;
}

export type ListWidgetAnswer = ListAnswer & Readonly<Record<string, unknown>>;

/** One type of list: where its settings and its rows come from, what it filters by and what it shows. */
export abstract class ListWidgetService extends FilteredWidgetService<never, ListWidgetConfig> {
  abstract readonly listPath: string;
  /** Where an answer has its rows. */
  abstract readonly rowsKey: string;
  abstract readonly columns: readonly WidgetColumn[];
  override readonly inseparable = [['sort', 'direction']] as const;
  /** The order of a new widget. */
  protected abstract readonly sort: string;

  protected override defaults(): ListWidgetConfig {
    return {
      ...blankSettings(this.filter),
      sort: this.sort,
      direction: 'desc',
      useScroll: true,
      scroll_interval: 30_000,
    };
  }

  /** What a ranking of alerts counts; the widget says it above its rows. */
  alertsOf(_config: ListWidgetConfig): CountedAlerts | undefined {
    return undefined;
  }

  rowsOf(answer: ListWidgetAnswer): readonly ListWidgetRow[] {
    return valuesOf(answer[this.rowsKey] as readonly ListWidgetRow[]);
  }

  /** What tells a row apart from the others, also on the next load. */
  rowId(row: ListWidgetRow): unknown {
    return row;
  }

  rowClass(_row: ListWidgetRow): string {
    return '';
  }

  loadRows(config: ListWidgetConfig, page: number, limit: number): Observable<ListWidgetAnswer> {
    return this.requests.read(this.listPath, this.request(config, page, limit), { expects: [this.rowsKey] });
  }

  protected request(config: ListWidgetConfig, page: number, limit: number): QueryParameters {
    const { sort, direction, useScroll } = config;
    return { ...angular, sort, direction, scroll: useScroll, page, limit, ...widgetRequest(this.filter, config) };
  }
}
