import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { marker } from '../../shared/translation/marker';
import { EventcorrelationOperators, EvcTreeItem } from '../eventcorrelations.records';
import { lookOf } from '../tree/considered-state';
import { isRangeOperator, operators, scoredStates } from '../tree/operators';
import { ScoreThresholdsComponent } from './score-thresholds.component';

const labels = {
  warning: marker('Score for warning'),
  critical: marker('Score for critical'),
  unknown: marker('Score for unknown'),
};

/** Which totals give which state, and the state that results now. */
@Component({
  selector: 'vtx-operator-score-tooltip',
  imports: [ScoreThresholdsComponent, TranslocoPipe],
  template: `
    <h6>
      <i [class]="'fa-solid fa-scale-balanced ' + now()" aria-hidden="true"></i> {{ nameIn(title() | transloco) }}
    </h6>
    @for (row of rows(); track row.state) {
      <p>
        <i [class]="'fa-solid fa-square vtx-swatch ' + row.state" aria-hidden="true"></i>
        {{ row.label | transloco }}
        @if (!isRange()) {
          {{ isGreater() ? '≥' : '≤' }} {{ row.min }}
        }
        @if (row.state === now()) {
          <span class="text-info">
            <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'current state' | transloco }}
          </span>
        }
      </p>
      @if (isRange()) {
        <vtx-score-thresholds [min]="row.min" [max]="row.max" [type]="row.state" [inclusive]="isInclusive()" />
      }
    }
  `,
  styles: `
    :host {
      display: block;
      inline-size: 20rem;
      padding: var(--vtx-space-1) var(--vtx-space-2);
    }

    h6 {
      font-size: var(--vtx-text-md);
    }

    p {
      margin: var(--vtx-space-1) 0;
    }
  `,
})
export class OperatorScoreTooltipComponent {
  readonly scoringInformationInput = input.required<EvcTreeItem>();
  private readonly operator = computed(() => this.scoringInformationInput().operator);
  protected readonly isRange = computed(() => isRangeOperator(this.operator()));
  protected readonly isGreater = computed(() => this.operator() === EventcorrelationOperators.SCORESCLALARGREATER);
  protected readonly isInclusive = computed(() => this.operator() === EventcorrelationOperators.SCORERANGEINCLUSIVE);
  protected readonly title = computed(() => operators.find(({ key }) => key === this.operator())?.value ?? '');
  /** Without the editor's example, whose bounds would be read as those of this operator. */
  protected readonly nameIn = (label: string): string => label.replace(/ \(.*/, '');
  protected readonly now = computed(() => lookOf(this.scoringInformationInput().service.servicestatus?.currentState));
  protected readonly rows = computed(() => {
    const item = this.scoringInformationInput();
    return scoredStates.map((state) => ({
      state,
      label: labels[state],
      min: item[`operator_${state}_min`] ?? null,
      max: item[`operator_${state}_max`] ?? null,
    }));
  });
}
