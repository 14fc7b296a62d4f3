import { Component, computed, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { HumanTimeComponent } from './human-time.component';
import { PresetControl } from './preset-control';
import { PresetInputComponent } from './preset-input.component';
import { intervalPresets } from './presets';

/** An interval in seconds. */
@Component({
  selector: 'vtx-interval-input',
  imports: [HumanTimeComponent, PresetInputComponent, TranslocoPipe],
  template: `
    <vtx-preset-input
      [presets]="presets"
      [fieldId]="id()"
      [fieldName]="name()"
      [placeholder]="'Interval in seconds' | transloco"
      [value]="current()"
      (valueChange)="valueChange.emit($event); selectedIntervalChange.emit($event)"
    >
      <ng-content />
      <vtx-human-time presetNote class="form-text" [seconds]="current() ?? 0" />
    </vtx-preset-input>
  `,
})
export class IntervalInputComponent extends PresetControl {
  readonly selectedInterval = input<number | string | null>(0);
  readonly selectedIntervalChange = output<number | null>();
  protected readonly current = computed(() => (this.value() === undefined ? this.selectedInterval() : this.value()));
  protected readonly presets = intervalPresets;
}
