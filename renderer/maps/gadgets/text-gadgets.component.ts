import { Component, computed, input, linkedSignal } from '@angular/core';
import { TrustAsHtmlPipe } from '../../shared/markup';
import { numberOf } from '../canvas/placement';
import type { Mapgadget } from '../maps.records';
import { gadgetSize, gadgetState } from './gadget-state';

/** By the server's names for them. */
const textColours: Readonly<Record<string, string>> = {
  'txt-color-green': '#356e35',
  warning: '#DF8F1D',
  'txt-color-red': '#a90329',
  'txt-color-blueDark': '#4c4f53',
};

/** The current value of one metric, as large as its box. */
@Component({
  selector: 'vtx-perfdata-text-item',
  template: `
    <svg [attr.viewBox]="coordinates()" [attr.width]="size().width" [attr.height]="size().height">
      <text x="0" y="15" [attr.fill]="colour()">{{ text() }}</text>
    </svg>
  `,
  styles: `
    svg {
      display: block;
      overflow: visible;
    }
  `,
})
export class PerfdataTextItemComponent {
  readonly item = input.required<Mapgadget>();
  readonly refreshInterval = input(0);
  private readonly gadget = gadgetState(this, {}, () => true);
  protected readonly colour = computed(() => textColours[this.gadget.data()?.color ?? ''] ?? '#337ab7');
  protected readonly text = computed(() => {
    const [key, entry] = this.gadget.lastMetric().metric ?? [];
    if (!entry) return '';
    return [this.item().show_label ? key : '', entry.current, entry.unit]
      .filter((part) => part !== '' && part != null)
      .join(' ');
  });
  /** Measured once: a value that grows by a digit must not jump. */
  private readonly measured = linkedSignal<string, number>({
    source: this.text,
    computation: (text, before) => before?.value || text.length * 11,
  });
  private readonly isSized = computed(() => numberOf(this.item().size_x) > 0 && numberOf(this.item().size_y) > 0);
  protected readonly size = computed(() =>
    this.isSized() ? gadgetSize(this.item(), { width: 0, height: 0 }) : { width: this.measured(), height: 18 },
  );
  /** A text grows with its box. Nobody has made the box of a single digit so narrow, and it has to be read. */
  protected readonly coordinates = computed(() => `0 0 ${this.isSized() ? 85 : Math.min(85, this.measured())} 18`);
}

/** What the service's check has written. */
@Component({
  selector: 'vtx-service-output-item',
  imports: [TrustAsHtmlPipe],
  template: `
    @if (gadget.isAllowed()) {
      @if (item().show_label) {
        <strong>{{ label() }}</strong>
      }
      <span [style.color]="colour()" [innerHTML]="output() | trustAsHtml"></span>
    }
  `,
  styles: `
    :host {
      display: block;
      line-height: 1.35;
      overflow: hidden;
      overflow-wrap: anywhere;
    }
  `,
  host: {
    '[style.inline-size.px]': 'size().width',
    '[style.block-size.px]': 'size().height',
    '[style.font-size.px]': 'item().font_size || 13',
  },
})
export class ServiceOutputItemComponent {
  readonly item = input.required<Mapgadget>();
  readonly refreshInterval = input(0);
  protected readonly gadget = gadgetState(this, { includeServiceOutput: true });
  protected readonly size = computed(() => gadgetSize(this.item(), { width: 60, height: 150 }));
  protected readonly colour = computed(() => textColours[this.gadget.data()?.color ?? '']);
  protected readonly label = computed(() => {
    const { Host, Service } = this.gadget.data() ?? {};
    return `${Service?.hostname ?? Host?.hostname ?? ''} / ${Service?.servicename ?? ''}: `;
  });
  protected readonly output = computed(() => {
    const { output, longOutputHtml } = this.gadget.data()?.Servicestatus ?? {};
    return this.item().output_type === 'service_output' ? output : longOutputHtml || output;
  });
}
