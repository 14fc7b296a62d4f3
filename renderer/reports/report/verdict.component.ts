import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { isFlagSet } from '../../shared/records';
import type { VerdictState } from './reports.records';

/** Figures come as numbers or texts; nothing stands for those that the server has not calculated. */
export const isCalculated = (figure: number | string | null | undefined): boolean =>
  figure !== null && figure !== undefined && figure !== '' && !Number.isNaN(Number(figure));

export const hasPassed = (state: string): boolean => state !== 'danger';

export const verdictIcons: Record<VerdictState, string> = {
  success: 'fa-solid fa-circle-check',
  warning: 'fa-solid fa-triangle-exclamation',
  danger: 'fa-solid fa-circle-xmark',
};

const words: readonly unknown[] = ['success', 'warning', 'danger'] satisfies VerdictState[];
const isWord = (value: unknown): value is VerdictState => words.includes(value);

/** From the server's word, or from a yes or no in any of its forms: 0 is no word, and has not passed. */
export const verdictOf = (value: VerdictState | boolean | number | string): VerdictState =>
  isWord(value) ? value : isFlagSet(value) ? 'success' : 'danger';

/** PASSED or FAILED. A sign that restricts it can stand inside. */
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
  readonly state = input.required({ transform: verdictOf });
  protected readonly passed = hasPassed;
}
