import { Component, input } from '@angular/core';

/** Where between minus and plus infinity a value makes the service change its state. */
@Component({
  selector: 'vtx-prometheus-thresholds',
  template: `
    <span class="bound" style="inset-inline-start: 41px"
      ><b>{{ min() ?? '…' }}</b></span
    >
    <span class="bound" style="inset-inline-start: 89px"
      ><b>{{ max() ?? '…' }}</b></span
    >
    <div class="bar" [class.inclusive]="inclusive()" [class.critical]="type() === 'critical'" aria-hidden="true">
      <span>- ∞</span><span></span><span>+ ∞</span>
    </div>
  `,
  styles: `
    :host {
      border-block-end: 1px solid #ccc;
      display: block;
      inline-size: 130px;
      padding-block-start: 45px;
      position: relative;
    }

    .bar {
      --level: #df8f1d;

      block-size: 11px;
      display: grid;
      grid-template-columns: 41px 48px 41px;

      &.critical {
        --level: #c9302c;
      }

      span {
        color: #fff;
        font-size: 19px;
        font-weight: 700;
        line-height: 9px;
        padding-inline: 2px;

        &:nth-child(odd) {
          background: var(--level);
        }

        &:nth-child(2) {
          border-inline: 1px solid #ccc;
        }

        &:last-child {
          text-align: end;
        }
      }

      &.inclusive span {
        background: none;
        color: var(--vtx-ink);
        font-weight: 400;

        &:nth-child(2) {
          background: var(--level);
        }
      }
    }

    .bound {
      inset-block-start: 18px;
      position: absolute;
      transform: translateX(-50%);

      b {
        background: var(--vtx-ink);
        border-radius: var(--vtx-radius-sm);
        color: var(--vtx-surface);
        display: block;
        font-size: 10px;
        font-weight: 400;
        line-height: 1;
        max-inline-size: 46px;
        overflow: hidden;
        padding: 4px 5px;
        text-overflow: ellipsis;
        white-space: nowrap;
      }

      &::after {
        border: 4px solid transparent;
        border-block-start-color: var(--vtx-ink);
        content: '';
        inset-inline-start: calc(50% - 4px);
        position: absolute;
      }
    }
  `,
})
export class PrometheusThresholdsComponent {
  /** Null: still to be entered. */
  readonly min = input<number | null>(0);
  readonly max = input<number | null>(0);
  readonly type = input<'warning' | 'critical'>('warning');
  /** The level holds inside the range; else outside of it. */
  readonly inclusive = input(false);
}
