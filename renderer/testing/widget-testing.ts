import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BaseWidgetComponent, Widget, WidgetCard } from '../dashboards/base-widget';

export interface WidgetTest {
  element: HTMLElement;
  card: WidgetCard;
  /** Waits for what is under way, then gives the text that is shown, in one line. */
  text(): Promise<string>;
  settle(): Promise<void>;
  /** The page has loaded the whole tab again. */
  reloadTab(): Promise<void>;
}

export const testWidget: Widget = {
  id: '12',
  dashboard_tab_id: 1,
  type_id: 0,
  col: 0,
  row: 0,
  width: 4,
  height: 10,
  title: 'A widget',
  color: 'widget-default',
  icon: '',
};

/** One widget as a dashboard places it, without the card around it. Call `setUpPage` with `providers: [WidgetCard]` first. */
export function openWidget(type: Type<BaseWidgetComponent>, isReadonly = false): WidgetTest {
  const fixture = TestBed.createComponent(type);
  fixture.componentRef.setInput('widgetInput', testWidget);
  fixture.componentRef.setInput('isReadonly', isReadonly);
  fixture.detectChanges();
  const element = fixture.nativeElement as HTMLElement;
  const settle = async (): Promise<void> => void (await fixture.whenStable());
  return {
    element,
    card: TestBed.inject(WidgetCard),
    settle,
    reloadTab: async () => {
      fixture.componentRef.setInput('widgetInput', { ...testWidget });
      await settle();
    },
    text: async () => {
      await settle();
      return (element.textContent ?? '').replace(/\s+/g, ' ').trim();
    },
  };
}
