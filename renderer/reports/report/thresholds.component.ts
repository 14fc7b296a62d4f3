import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { BadgeOutlineComponent } from '../../monitoring/states/badge-outline.component';
import { marker } from '../../shared/translation/marker';

type Percent = number | string | null | undefined;

/** Below which availability an agreement warns, and below which it is broken. One that isn't set shows nothing. */
@Component({
  selector: 'vtx-thresholds',
  imports: [BadgeOutlineComponent, TranslocoPipe],
  template: `
    @for (threshold of shown(); track threshold.color) {
      <vtx-badge-outline [color]="threshold.color" [title]="threshold.label | transloco">
        <i class="fa-solid fa-less-than" aria-hidden="true"></i> {{ threshold.value }} %
      </vtx-badge-outline>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-1);
    }

    i {
      font-size: 0.8em;
    }
  `,
})
export class ThresholdsComponent {
  readonly warning = input<Percent>();
  readonly minimal = input<Percent>();
  protected readonly shown = computed(() =>
    [
      { color: 'warning', label: marker('Warning threshold'), value: this.warning() },
      { color: 'danger', label: marker('Minimal availability'), value: this.minimal() },
    ].filter(({ value }) => Number(value) !== 0 && value !== undefined),
  );
}
