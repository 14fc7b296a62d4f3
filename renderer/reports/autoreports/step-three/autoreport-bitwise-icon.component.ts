import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { hasBitValue } from '../option-bits';

/** Whether an option of a line is set. */
@Component({
  selector: 'vtx-autoreport-bitwise-icon',
  imports: [TranslocoPipe],
  template: `
    <i
      role="img"
      [className]="isSet() ? 'fa-solid fa-check text-success' : 'fa-solid fa-xmark text-danger'"
      [attr.aria-label]="(isSet() ? 'Yes' : 'No') | transloco"
    ></i>
  `,
})
export class AutoreportBitwiseIconComponent {
  readonly optionValue = input.required<number>();
  readonly compareValue = input.required<number>();
  protected readonly isSet = computed(() => hasBitValue(Number(this.optionValue()), this.compareValue()));
}
