import { Component, signal } from '@angular/core';
import {
  CheckAttemptsInputComponent,
  DurationInputComponent,
  IntervalInputComponent,
  IntervalPickerComponent,
  PriorityComponent,
  SliderTimeComponent,
} from '../shared/controls';
import { TemplateDiffComponent } from '../shared/forms';

@Component({
  selector: 'vtx-time-section',
  imports: [
    CheckAttemptsInputComponent,
    DurationInputComponent,
    IntervalInputComponent,
    IntervalPickerComponent,
    PriorityComponent,
    SliderTimeComponent,
    TemplateDiffComponent,
  ],
  template: `
    <div class="card">
      <div class="card-body d-flex flex-column gap-4">
        <div>
          <label class="form-label" for="interval">Check interval</label>
          <vtx-interval-input id="interval" [(value)]="interval">
            <vtx-template-diff [templateValue]="60" [(value)]="interval" />
          </vtx-interval-input>
        </div>
        <div>
          <label class="form-label" for="duration">Duration</label>
          <vtx-duration-input id="duration" [(value)]="duration" />
        </div>
        <div>
          <label class="form-label" for="attempts">Max. number of check attempts</label>
          <vtx-check-attempts-input id="attempts" [(value)]="attempts" />
        </div>
        <div class="row">
          <div class="col-6">
            <label class="form-label" for="rotation">Rotation</label>
            <vtx-slider-time id="rotation" [(value)]="rotation" />
          </div>
          <div class="col-6">
            <vtx-slider-time
              id="scroll"
              size="xs"
              label="Scroll interval:"
              unit="milliseconds"
              [max]="300000"
              [step]="5000"
              [(value)]="scroll"
            />
          </div>
        </div>
        <div class="d-flex flex-wrap align-items-center gap-4">
          <vtx-interval-picker [useLocalStorage]="false" [initialInterval]="30" />
          @for (step of [1, 2, 3, 4, 5]; track step) {
            <vtx-priority [priority]="step" />
          }
        </div>
      </div>
    </div>
  `,
})
export class TimeSection {
  protected readonly interval = signal<number | null>(300);
  protected readonly duration = signal<number | null>(90);
  protected readonly attempts = signal<number | null>(3);
  protected readonly rotation = signal(120);
  protected readonly scroll = signal(65000);
}
