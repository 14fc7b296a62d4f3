import type { Type } from '@angular/core';
import type { BaseWidgetComponent } from './base-widget.component';

/** Fetches the code of a widget type when a tab shows it for the first time. */
export type WidgetEntry = readonly [typeId: number, load: () => Promise<Type<BaseWidgetComponent>>];
