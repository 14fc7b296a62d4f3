import type { WidgetEntry } from '../../frame/widget-registry';

/** One service's state or one of its metrics as a drawing. */
export const gaugeWidgets: readonly WidgetEntry[] = [];
