import type { AvailableWidget, ListedWidget } from '../dashboards.records';
import { widgetRegistry } from '../frame/widget-registry';

const names = ['type_id', 'typeId', 'id'] as const;
const isKnown = (type: unknown): boolean => widgetRegistry.has(Number(type));

/** Under which name the server lists the types is its own choice: it is the one that leads to types we know. */
export function withTypes(listed: readonly ListedWidget[]): AvailableWidget[] {
  const name = names.find((candidate) => listed.some((widget) => isKnown(widget[candidate]))) ?? 'type_id';
  return listed.map((widget) => ({ ...widget, type_id: Number(widget[name]) }));
}

/** A list without any type that we know says nothing about the widgets of a tab. */
export function isAvailable(typeId: number, available: readonly AvailableWidget[]): boolean {
  const known = available.filter(({ type_id }) => isKnown(type_id));
  return known.length === 0 || known.some(({ type_id }) => type_id === typeId);
}
