import { Component, model } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TickDirective } from '../../shared/controls';
import { allStates, bitsOf, filterOf, stateBoxes } from './state-filter';

/** Which states' locations the map shows. Its value is the filter as the server has it, one bit for each state. */
@Component({
  selector: 'vtx-state-boxes',
  imports: [TickDirective, TranslocoPipe],
  template: `
    <fieldset class="vtx-boxes">
      <legend>{{ 'Show locations with status' | transloco }}</legend>
      @for (box of boxes; track box.name) {
        <label>
          <input type="checkbox" class="form-check-input" [checked]="isTicked(box.bit)" (change)="tick(box, $event)" />
          {{ box.label | transloco }}
        </label>
      }
    </fieldset>
  `,
})
export class StateBoxesComponent {
  readonly value = model<number>(allStates);
  protected readonly boxes = stateBoxes;

  protected isTicked(bit: number): boolean {
    return (this.value() & bit) > 0;
  }

  protected tick({ name, bit }: (typeof stateBoxes)[number], { target }: Event): void {
    const isTicked = (target as HTMLInputElement).checked;
    this.value.update((filter) => filterOf({ ...bitsOf(filter), [name]: isTicked ? bit : 0 }));
  }
}
