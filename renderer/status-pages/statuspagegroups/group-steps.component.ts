import { Component, input } from '@angular/core';
import { StepsComponent } from '../../shared/pages/steps.component';
import { marker } from '../../shared/translation/marker';

/** Where a group's two forms stand in its making; the buttons between them stand inside. */
@Component({
  selector: 'vtx-group-steps',
  imports: [StepsComponent],
  template: `<vtx-steps [steps]="steps" [current]="current()" /><ng-content />`,
  styles: `
    :host {
      align-items: center;
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-2);
      margin-block-end: var(--vtx-space-4);
    }

    vtx-steps {
      flex: 1;
      margin: 0;
    }
  `,
})
export class GroupStepsComponent {
  readonly current = input.required<number>();
  protected readonly steps = [marker('Status page group configuration'), marker('Membership configuration')];
}
