import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { VerdictState } from './reports.records';

/** Figures come as numbers or texts; nothing stands for those that the server has not calculated. */
export const isCalculated = (figure: number | string | null | undefined): boolean =>
  figure !== null && figure !== undefined && figure !== '' && !Number.isNaN(Number(figure));

export const hasPassed = (state: string): boolean => state !== 'danger';

/** PASSED or FAILED, from the server's word or from a plain yes or no. A sign that restricts it can stand inside. */
@Component({
  selector: 'vtx-verdict',
  imports: [TranslocoPipe],
  template: `
    <span [class]="'badge border border-' + state() + ' text-' + state()">
      {{ (passed(state()) ? 'PASSED' : 'FAILED') | transloco }} <ng-content />
    </span>
  `,
  styles: `
    .badge {
      inline-size: 100%;
      min-inline-size: 4.5rem;
    }

    /* What is well stays in the background of a long table */
    .border-success {
      --cui-border-color: color-mix(in srgb, var(--vtx-state-ok) 40%, var(--vtx-surface));
      border-color: var(--cui-border-color) !important;
    }

    /* Without colours, too, what has failed stands out */
    @media print {
      .badge {
        font-size: inherit;
        min-inline-size: 0;
        padding: 0 0.25em;
      }

      .border-success {
        border-color: transparent !important;
        font-weight: 400;
      }
    }
  `,
})
export class VerdictComponent {
  readonly state = input.required({
    transform: (value: VerdictState | boolean): VerdictState =>
      typeof value === 'boolean' ? (value ? 'success' : 'danger') : value,
  });
  protected readonly passed = hasPassed;
}
