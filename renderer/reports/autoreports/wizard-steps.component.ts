import { Component, input } from '@angular/core';
import { StepsComponent } from '../../shared/pages/steps.component';
import { marker } from '../../shared/translation/marker';

@Component({
  selector: 'vtx-wizard-steps',
  imports: [StepsComponent],
  template: '<vtx-steps [steps]="steps" [current]="current()" />',
})
export class WizardStepsComponent {
  readonly current = input.required<number>();
  protected readonly steps = [
    marker('Report configuration'),
    marker('Host and services configuration'),
    marker('Report details'),
  ];
}
