import { Component, computed, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { HumanTimeComponent } from './human-time.component';
import { PresetControl } from './preset-control';
import { PresetInputComponent } from './preset-input.component';
import { durationPresets } from './presets';

/** A length of time in minutes. */
@Component({
  selector: 'vtx-duration-input',
  imports: [HumanTimeComponent, PresetInputComponent, TranslocoPipe],
  template: `
    <vtx-preset-input
      [presets]="presets"
      [fieldId]="id()"
      [fieldName]="name()"
      [placeholder]="'Interval in minutes' | transloco"
      [value]="current()"
      (valueChange)="valueChange.emit($event); selectedIntervalChange.emit($event)"
    >
      <ng-content />
      <vtx-human-time presetNote class="form-text" [seconds]="60 * +(current() ?? 0)" />
    </vtx-preset-input>
  `,
})
export class DurationInputComponent extends PresetControl {
  readonly selectedInterval = input<number | string | null>(0);
  readonly selectedIntervalChange = output<number | null>();
  protected readonly current = computed(() => (this.value() === undefined ? this.selectedInterval() : this.value()));
  protected readonly presets = durationPresets;
}
