import type { ObjectKind } from '../../../monitoring/states';
import { linkToObjects, listLink } from '../../../monitoring/status-lists/list-link';
import { hostFilter, serviceFilter } from '../../../monitoring/status-lists/schemas';
import type { FilterValues } from '../../../shared/lists';
import { WidgetSettingsService } from '../../frame/widget-settings.service';
import { listValues, storedSettings, WidgetFilter } from './widget-filter';

/** More of them make a list slow. */
const handyIds = 5000;

/** The settings of a widget that counts or lists the hosts or services that pass its filter. */
export abstract class FilteredWidgetService<Answer, Config extends object> extends WidgetSettingsService<
  Answer,
  Config
> {
  abstract readonly kind: ObjectKind;
  abstract readonly filter: WidgetFilter;

  protected override bodyOf(widgetId: string, config: Config): object {
    return super.bodyOf(widgetId, storedSettings(this.filter, config));
  }

  /**
   * The list that shows what the settings let through, further limited by `values`. Undefined when the list can't filter
   * by all of it.
   */
  listOf(config: Config, values: FilterValues = {}, filter = this.filter): string | undefined {
    const schema = this.kind.name === 'host' ? hostFilter : serviceFilter;
    const chosen = listValues(schema, filter, config);
    return chosen && listLink(schema, { ...chosen, ...values });
  }

  /** The list that shows just these objects. Very many are rather asked for by a filter, where one fits them. */
  listOfIds(
    ids: readonly number[],
    byFilter: () => string | undefined = () => undefined,
    byIds: () => string | undefined = () => linkToObjects(this.kind, ids),
  ): string | undefined {
    const isHandy = ids.length > 0 && ids.length <= handyIds;
    const filtered = isHandy ? undefined : byFilter();
    return filtered ?? (ids.length > 0 ? byIds() : undefined);
  }
}
