import { Signal, signal, Type } from '@angular/core';
import type { BaseWidgetComponent } from './base-widget.component';
import { widgetRegistry } from './widget-registry';

/** The component of a widget type: undefined while its code is on its way, null where it can't be had. */
type WidgetCode = Type<BaseWidgetComponent> | null | undefined;

const unknown = signal<WidgetCode>(null).asReadonly();
const known = new Map<number, Signal<WidgetCode>>();

/** Fetched once, when a tab shows the type for the first time; a type that was shown once is drawn at once. */
export function codeOf(typeId: number): Signal<WidgetCode> {
  const load = widgetRegistry.get(typeId);
  if (!load) return unknown;
  const former = known.get(typeId);
  if (former) return former;
  const code = signal<WidgetCode>(undefined);
  known.set(typeId, code);
  load().then(
    (component) => code.set(component),
    (failure: unknown) => {
      console.error('The code of a widget could not be fetched', failure);
      code.set(null);
      // The next card of this type tries again
      known.delete(typeId);
    },
  );
  return code;
}
