import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { MapPictures, missingPicture } from '../canvas/map-pictures';
import { MapItemBaseService } from '../map-states.service';
import type { Mapitem } from '../maps.records';
import { BlinkService } from './blink.service';
import { elementState, MapFreshness, objectKey } from './element-state';
import { LabelledComponent } from './labelled.component';
import { MapItemReloadService } from './map-item-reload.service';
import { isInCare, shortName } from './object-name';

/** An object as the icon of its state. In care, the icon takes turns with another one. */
@Component({
  selector: 'vtx-map-item',
  imports: [LabelledComponent],
  template: `
    @if (status(); as status) {
      <vtx-labelled [position]="item().label_possition" [label]="item().show_label ? label() : ''">
        <img
          draggable="false"
          [src]="address()"
          [alt]="item().show_label ? '' : label()"
          (error)="isMissing.set(true)"
        />
      </vtx-labelled>
    }
  `,
  styles: 'img { display: block; }',
})
export class MapItemComponent {
  readonly item = input.required<Mapitem>();
  readonly refreshInterval = input(0);
  private readonly pictures = inject(MapPictures);
  private readonly blinking = inject(BlinkService);
  private readonly reloading = inject(MapItemReloadService);
  private readonly service = inject(MapItemBaseService);
  private readonly state = elementState({
    item: this.item,
    // the first answer is its own, all later ones come for the whole page at once
    refreshInterval: () => 0,
    read: (item) => this.service.getMapItem(item),
  });
  protected readonly status = computed(() => {
    const status = this.state.value();
    return status?.allowView ? status : undefined;
  });
  protected readonly label = computed(() => shortName(this.item().type, this.status()?.data ?? {}));
  /** Each answer shows the state first. */
  private readonly showsCare = linkedSignal({ source: this.status, computation: () => false });
  protected readonly isMissing = signal(false);
  protected readonly address = computed(() => {
    const { icon, icon_property } = this.status()?.data ?? {};
    const file = this.showsCare() ? icon_property : icon;
    return this.isMissing() || !file ? missingPicture : this.pictures.stateIcon(this.item().iconset, file);
  });

  constructor() {
    const freshness = inject(MapFreshness);
    const object = computed(() => objectKey(this.item()));
    effect((onCleanup) => {
      object();
      const interval = this.refreshInterval();
      if (!(interval > 0)) return;
      // a key of its own for each object: an answer on its way must not bring the former one's state
      const key = crypto.randomUUID();
      untracked(() => {
        this.reloading.setRefreshInterval(interval);
        this.reloading.registerNewItem(key, this.item(), (status) => this.state.set(status));
      });
      onCleanup(() => this.reloading.unregisterItem(key));
    });
    const isBlinking = computed(() => this.status() !== undefined && isInCare(this.status()!));
    effect((onCleanup) => {
      if (!isBlinking()) return;
      const key = crypto.randomUUID();
      this.blinking.registerNewObject(key, () => this.showsCare.update((isCare) => !isCare));
      onCleanup(() => this.blinking.unregisterObject(key));
    });
    const shownAt = linkedSignal({ source: this.state.value, computation: () => new Date() });
    effect((onCleanup) => {
      if (!this.reloading.failed()) return;
      untracked(() => freshness.note(this, shownAt()));
      onCleanup(() => freshness.note(this, undefined));
    });
  }
}
