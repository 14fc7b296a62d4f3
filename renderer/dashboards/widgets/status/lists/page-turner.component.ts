import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { SliderTimeComponent } from '../../../../shared/controls';
import type { BaseWidgetComponent, WidgetState } from '../../../base-widget';
import type { ListWidgetConfig } from './list-widget.service';

/** Whether the pages of a list turn by themselves, and how fast. */
@Component({
  selector: 'vtx-page-turner',
  imports: [SliderTimeComponent, TranslocoPipe],
  template: `
    @let config = settings().applied();
    @let id = widget().widgetInput().id;
    @let title = config.useScroll ? 'Stop turning pages' : 'Turn pages';
    <button
      type="button"
      class="btn btn-sm btn-ghost"
      [title]="title | transloco"
      [attr.aria-label]="title | transloco"
      (click)="config.useScroll ? stopScroll() : startScroll()"
    >
      <i [class]="config.useScroll ? 'fa-solid fa-pause' : 'fa-solid fa-play'" aria-hidden="true"></i>
    </button>
    @if (hasRoom()) {
      <vtx-slider-time
        size="xs"
        unit="milliseconds"
        [id]="'filter.scroll_interval_slider_' + id"
        [name]="'scroll_interval_slider_' + id"
        [title]="'Scroll interval:' | transloco"
        [label]="'Scroll interval:' | transloco"
        [max]="300000"
        [step]="5000"
        [disabled]="widget().isReadonly()"
        [value]="config.scroll_interval"
        (valueChange)="settings().change({ scroll_interval: $event })"
        (change)="onIntervalSliderChanged()"
      />
    }
  `,
  styleUrl: './page-turner.component.scss',
})
export class PageTurnerComponent {
  readonly settings = input.required<WidgetState<ListWidgetConfig, ListWidgetConfig>>();
  readonly widget = input.required<BaseWidgetComponent>();
  protected readonly hasRoom = computed(() => this.widget().card.size().width > 340);

  // Whoever looks may stop a page to read it; what is stored stays

  protected startScroll(): void {
    this.settings().change({ useScroll: true });
  }

  protected stopScroll(): void {
    this.settings().change({ useScroll: false });
  }

  protected onIntervalSliderChanged(): void {
    this.settings().keep({ useScroll: this.settings().applied().scroll_interval !== 0 });
  }
}
