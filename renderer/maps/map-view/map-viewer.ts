import { NgComponentOutlet } from '@angular/common';
import { Component, computed, DestroyRef, effect, inject, input, untracked } from '@angular/core';
import { Loaded, LoadedDirective, LoadedNoticeComponent, ShownValue } from '../../shared/loaders';
import { MapCanvasComponent } from '../canvas/map-canvas.component';
import { MapItemBaseComponent } from '../canvas/map-item-base.component';
import { numberOf } from '../canvas/placement';
import { MapFreshness } from '../elements/element-state';
import { objectRoute, PlacedElement, placedElements } from '../elements/placed-elements';
import { MapSummaryToasterComponent } from '../map-summary/map-summary-toaster.component';
import { MapSummaryToasterService } from '../map-summary/map-summary-toaster.service';
import { MapeditorsService } from '../mapeditors.service';
import type { MapViewAnswer } from '../maps.records';

const hoverDelay = 500;

/** One map with its live states, for pages and widgets. */
@Component({
  selector: 'vtx-map-view',
  imports: [
    LoadedDirective,
    LoadedNoticeComponent,
    MapCanvasComponent,
    MapItemBaseComponent,
    MapSummaryToasterComponent,
    NgComponentOutlet,
  ],
  template: `
    @if (freshness.since() && !view.failed()) {
      <vtx-loaded-notice [of]="states" />
    }
    <vtx-map-canvas
      *vtxLoaded="shown; let answer; height: '37.5rem'"
      [map]="answer.map.Map"
      [widgetHeight]="widgetHeight()"
    >
      @for (element of elements(); track element.key) {
        <vtx-map-item-base
          [item]="element.item"
          [route]="element.route"
          (mouseenter)="showSummaryStateDelayed(element)"
          (mouseleave)="cancelTimer()"
          (focusin)="showSummaryStateDelayed(element)"
          (focusout)="cancelTimer()"
        >
          <ng-container *ngComponentOutlet="element.component; inputs: element.inputs" />
        </vtx-map-item-base>
      }
    </vtx-map-canvas>
    <vtx-map-summary-toaster />
  `,
  styles: ':host { display: block; }',
  providers: [MapFreshness, MapSummaryToasterService],
})
export class MapViewComponent {
  readonly mapId = input(0);
  /** Without a value the whole map is read again and again, not only its states. */
  readonly rotate = input<boolean | undefined>(false);
  readonly widgetHeight = input(0);
  private readonly mapeditors = inject(MapeditorsService);
  private readonly summaries = inject(MapSummaryToasterService);
  protected readonly freshness = inject(MapFreshness);
  protected readonly view = new Loaded({ load: () => this.mapeditors.loadMapView(this.mapId()) });
  /** The former map stays until the next one is there, but not in place of one that could not be loaded. */
  protected readonly shown: ShownValue<MapViewAnswer> = {
    failed: this.view.failed,
    load: () => this.view.load(),
    staleSince: () => (this.shown.value() ? this.view.staleSince() : undefined),
    value: computed(() => {
      const answer = this.view.value();
      return this.view.failed() && Number(answer?.map.Map.id) !== this.mapId() ? undefined : answer;
    }),
  };
  /** Of the elements: the notice tells how old the oldest is, and asks again. */
  protected readonly states: ShownValue<boolean> = {
    failed: computed(() => true),
    load: () => undefined,
    staleSince: () => this.freshness.since(),
    value: computed(() => true),
  };
  private readonly refreshInterval = computed(() => Math.max(0, numberOf(this.view.value()?.map.Map.refresh_interval)));
  protected readonly elements = computed(() => {
    const answer = this.view.value();
    return answer
      ? placedElements(answer.map, this.refreshInterval()).map((element) => ({
          ...element,
          route: objectRoute(element.object, answer.ACL),
        }))
      : [];
  });
  private hover: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    effect(() => {
      this.mapId();
      untracked(() => this.view.load());
    });
    effect(() => {
      const isReread = this.rotate() === undefined && this.refreshInterval() > 1000;
      this.view.pollEvery(isReread ? this.refreshInterval() : 0);
    });
    inject(DestroyRef).onDestroy(() => this.cancelTimer());
  }

  /** A pointer that only passes by asks for nothing. */
  protected showSummaryStateDelayed({ object, isSummary }: PlacedElement): void {
    this.cancelTimer();
    if (object) this.hover = setTimeout(() => this.summaries.setItemToaster(object, isSummary), hoverDelay);
  }

  protected cancelTimer(): void {
    clearTimeout(this.hover);
  }
}
