import { afterRenderEffect, Component, computed, ElementRef, input, viewChild } from '@angular/core';
import type { Mapgadget } from '../maps.records';
import { gadgetSize, gadgetState } from './gadget-state';
import { drawThermometer } from './thermometer';

/** One metric of a service as a thermometer. */
@Component({
  selector: 'vtx-temperature-item',
  template: `
    @if (gadget.isAllowed()) {
      <canvas
        #canvas
        role="img"
        [id]="'map-temperature-' + item().id"
        [attr.aria-label]="gadget.label()"
        [style.inline-size.px]="size().width"
        [style.block-size.px]="size().height"
      ></canvas>
    }
  `,
  styles: 'canvas { display: block; }',
})
export class TemperatureItemComponent {
  readonly item = input.required<Mapgadget>();
  readonly refreshInterval = input(0);
  protected readonly gadget = gadgetState(this);
  protected readonly size = computed(() => gadgetSize(this.item(), { width: 100, height: 200 }));
  private readonly canvas = viewChild<ElementRef<HTMLCanvasElement>>('canvas');

  constructor() {
    afterRenderEffect(() => {
      this.size();
      const canvas = this.canvas()?.nativeElement;
      const setup = this.gadget.setup();
      if (canvas) drawThermometer(canvas, setup, this.item().show_label ? this.gadget.label() : '');
    });
  }
}
