import type { WidgetEntry } from '../../frame/widget-registry';

/** Lists, counts and charts of hosts and services. */
export const statusWidgets: readonly WidgetEntry[] = [];
