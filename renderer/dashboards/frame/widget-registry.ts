import type { Type } from '@angular/core';
import { gaugeWidgets } from '../widgets/gauges/gauge-widgets';
import { generalWidgets } from '../widgets/general-widgets';
import { moduleWidgets } from '../module-widgets/module-widgets';
import { statusWidgets } from '../widgets/status/status-widgets';
import type { BaseWidgetComponent } from './base-widget.component';

/** Fetches the code of a widget type when a tab shows it for the first time. */
export type WidgetEntry = readonly [typeId: number, load: () => Promise<Type<BaseWidgetComponent>>];

/** Every widget type. Each group of widgets keeps its own table, and is named once here. */
export const widgetRegistry: ReadonlyMap<number, WidgetEntry[1]> = new Map<number, WidgetEntry[1]>([
  ...generalWidgets,
  ...gaugeWidgets,
  ...statusWidgets,
  ...moduleWidgets,
]);
