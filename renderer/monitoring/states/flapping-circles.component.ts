import { Component, DestroyRef, inject, input } from '@angular/core';
import { BlinkClock } from './blink-clock.service';

/** Two circles that swap filled and hollow: the state of this object changes all the time. */
@Component({
  selector: 'vtx-flapping-circles',
  host: { class: 'vtx-swatch text-nowrap' },
  template: `<i
      class="fa-circle"
      [class]="clock.phase() ? 'fa-solid' : 'fa-regular'"
      [style.margin-right.px]="gap()"
    ></i
    ><i class="fa-circle" [class]="clock.phase() ? 'fa-regular' : 'fa-solid'"></i>`,
})
export class FlappingCirclesComponent {
  readonly gap = input(0);
  protected readonly clock = inject(BlinkClock);

  constructor() {
    inject(DestroyRef).onDestroy(this.clock.follow());
  }
}
