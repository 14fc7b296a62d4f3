import { Component, computed, input } from '@angular/core';
import type { ScoredState } from '../eventcorrelations.records';
import { arrowEnd, coloredParts, thresholdColours } from './threshold-bar';

/** Which totals give a state: the coloured parts of a scale, with the two bounds above it. */
@Component({
  selector: 'vtx-score-thresholds',
  template: `
    <svg width="100%" height="66" aria-hidden="true">
      <line x1="0" x2="100%" y1="60.5" y2="60.5" stroke="#cccccc" />
      @for (part of parts(); track part[0]) {
        <rect
          y="49"
          height="11"
          [attr.x]="part[0] + '%'"
          [attr.width]="part[1] - part[0] + '%'"
          [attr.fill]="colour()"
        />
      }
      <text class="end" x="2" y="58.5" [class.outside]="!inclusive()">- ∞</text>
      <text class="end" x="100%" dx="-2" y="58.5" text-anchor="end" [class.outside]="!inclusive()">+ ∞</text>
      @for (bound of bounds(); track bound.place) {
        <svg overflow="visible" [attr.x]="bound.place + '%'">
          <rect class="bubble" x="-26" y="1" width="52" height="18" rx="4" />
          <text class="bound" text-anchor="middle" y="13.5">{{ bound.value }}</text>
          <path class="arrow" [attr.d]="'M0 19V' + (19 + bound.end) + 'm-3 -4l3 4l3 -4'" />
        </svg>
      }
    </svg>
    <span class="visually-hidden">{{ min() }} – {{ max() }}</span>
  `,
  styles: `
    :host {
      display: block;
      min-inline-size: 10rem;
    }

    .end {
      fill: var(--vtx-ink);
      font-size: 11px;

      &.outside {
        fill: #fff;
        font-weight: 700;
      }
    }

    .bubble {
      fill: var(--vtx-surface);
      stroke: var(--vtx-line-strong);
    }

    .bound {
      fill: var(--vtx-ink);
      font-size: 10px;
    }

    .arrow {
      fill: none;
      stroke: var(--vtx-ink-muted);
    }
  `,
})
export class ScoreThresholdsComponent {
  readonly min = input<number | null>(0);
  readonly max = input<number | null>(0);
  readonly type = input<ScoredState>('warning');
  /** The state results between the bounds, else outside them. */
  readonly inclusive = input(false);
  protected readonly colour = computed(() => thresholdColours[this.type()]);
  protected readonly parts = computed(() => coloredParts(this.inclusive()));
  protected readonly bounds = computed(() =>
    [
      { place: 25, value: this.min() },
      { place: 75, value: this.max() },
    ].map((bound) => ({ ...bound, end: arrowEnd(bound.value) })),
  );
}
