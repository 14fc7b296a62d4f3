import { Component, computed, effect, input, viewChildren } from '@angular/core';
import { RouterLink } from '@angular/router';
import { WidgetTypes } from '../dashboards/base-widget';
import { WidgetContainerComponent } from '../dashboards/frame/widget-container.component';
import { widgetRegistry } from '../dashboards/frame/widget-registry';

const sizes = [
  [220, 190],
  [400, 300],
  [760, 420],
  [1196, 640],
] as const;

/** Every widget type without a dashboard, small and large: `gallery/widgets?types=12,41&settings=true`. */
@Component({
  selector: 'vtx-gallery-widgets',
  imports: [RouterLink, WidgetContainerComponent],
  template: `
    <nav>
      @for (type of known; track type) {
        <a [routerLink]="[]" [queryParams]="{ types: type, settings: settings() }">{{ nameOf(type) }}</a>
      }
      <a [routerLink]="[]" [queryParams]="{ types: types(), settings: settings() === 'true' ? null : true }">
        {{ settings() === 'true' ? 'Fronts' : 'Settings' }}
      </a>
    </nav>
    @for (widget of widgets(); track widget.id) {
      <div [style.inline-size.px]="widget.width" [style.block-size.px]="widget.height">
        <vtx-widget-container [widgetInput]="widget" [size]="widget" [heading]="widget.title" />
      </div>
    }
  `,
  styles: `
    :host {
      align-items: start;
      display: flex;
      flex-wrap: wrap;
      gap: 1rem;
    }

    nav {
      display: flex;
      flex-wrap: wrap;
      gap: 0.25rem 0.75rem;
      inline-size: 100%;
    }
  `,
})
export class WidgetsSection {
  readonly types = input('');
  readonly settings = input<string>();
  private readonly cards = viewChildren(WidgetContainerComponent);
  protected readonly known = [...widgetRegistry.keys()];
  protected readonly nameOf = (type: number): string => WidgetTypes[type] ?? String(type);
  protected readonly widgets = computed(() =>
    (this.types() || String(this.known[0])).split(',').flatMap((type) =>
      sizes.map(([width, height], index) => ({
        id: `${Number(type) * 10 + index}`,
        dashboard_tab_id: 1,
        type_id: Number(type),
        col: 0,
        row: 0,
        width,
        height,
        title: this.nameOf(Number(type)),
        color: 'widget-default',
        icon: 'fa-solid fa-shapes',
      })),
    ),
  );

  constructor() {
    effect(() => {
      const isOpen = this.settings() === 'true';
      for (const { card } of this.cards()) card.flipped.set(isOpen);
    });
  }
}
