import { Component, computed, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { Mapeditor, MapRecord } from '../maps.records';
import { MapPictures } from './map-pictures';
import { numberOf } from './placement';

/** The sheet that a map is drawn on: white in both themes, as the people who drew the map have seen it. */
@Component({
  selector: 'vtx-map-canvas',
  imports: [TranslocoPipe],
  template: `
    @if (!isViewMode() && helplines().enabled) {
      <div
        #lines
        [class]="getHelplinesClass()"
        [style.inline-size.px]="extent()?.width"
        [style.block-size.px]="extent()?.height"
      ></div>
    }
    @if (isBackgroundEditMode() ? undefined : background(); as background) {
      @if (pictures.isMissing(background.address)) {
        <p class="text-danger">{{ '{0} Map background image is not available!!!' | transloco: { '0': '⚠' } }}</p>
      } @else {
        <img
          alt=""
          [src]="background.address"
          [style.margin-inline-start.px]="background.x"
          [style.margin-block-start.px]="background.y"
          [style.inline-size.px]="background.width || null"
          [style.block-size.px]="background.height || null"
          (error)="pictures.lose($event)"
        />
      }
    }
    <ng-content />
  `,
  styleUrl: './map-canvas.component.scss',
  host: {
    class: 'map-canvas vtx-paper',
    '[class.edited]': '!isViewMode()',
    '[style.min-block-size.px]': 'widgetHeight() || null',
    '(scroll)': 'measure()',
    '(scrollend)': 'trim()',
  },
})
export class MapCanvasComponent {
  readonly map = input.required<MapRecord>();
  /** Of the dashboard's card around it; without one, the map is as high as the window. */
  readonly widgetHeight = input(0);
  readonly isViewMode = input(true);
  readonly helplines = input<Mapeditor['helplines']>({ enabled: true, size: 15 });
  /** The background is an element of its own then, which can be moved. */
  readonly isBackgroundEditMode = input(false);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly lines = viewChild<ElementRef<HTMLElement>>('lines');
  /** Of all that can be scrolled to: the help lines reach as far. */
  protected readonly extent = signal<{ width: number; height: number } | undefined>(undefined);
  protected readonly pictures = inject(MapPictures);
  protected readonly background = computed(() => {
    const map = this.map();
    return map.background
      ? {
          address: this.pictures.background(map.background),
          x: numberOf(map.background_x),
          y: numberOf(map.background_y),
          width: Math.max(0, numberOf(map.background_size_x)),
          height: Math.max(0, numberOf(map.background_size_y)),
        }
      : undefined;
  });

  /** Sizes without a class have no lines. */
  protected getHelplinesClass(): string {
    return `helplines helplines${this.helplines().size}`;
  }

  protected measure(): void {
    if (this.isViewMode()) return;
    this.extent.set({ width: this.element.scrollWidth, height: this.element.scrollHeight });
  }

  /** Lines that reach as far as the canvas was once scrolled would keep it that large. */
  protected trim(): void {
    const lines = this.lines()?.nativeElement;
    if (!lines) return;
    lines.hidden = true;
    this.measure();
    lines.hidden = false;
  }
}
