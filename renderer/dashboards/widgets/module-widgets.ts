import type { WidgetEntry } from '../frame/widget-registry';

/** Widgets of the optional server modules; their components lie in the folders of their subsystems. */
export const moduleWidgets: readonly WidgetEntry[] = [];
