import { Component, computed, input, output } from '@angular/core';
import { PresetControl } from './preset-control';
import { PresetInputComponent } from './preset-input.component';
import { attemptPresets } from './presets';

/** How often something is tried. */
@Component({
  selector: 'vtx-check-attempts-input',
  imports: [PresetInputComponent],
  template: `
    <vtx-preset-input
      [presets]="presets"
      [fieldId]="id()"
      [fieldName]="name()"
      [minimum]="0"
      [value]="current()"
      (valueChange)="valueChange.emit($event); selectedAttemptsChange.emit($event)"
    >
      <ng-content />
    </vtx-preset-input>
  `,
  styles: `
    :host {
      --vtx-preset-field-width: 50%;
    }
  `,
})
export class CheckAttemptsInputComponent extends PresetControl {
  readonly selectedAttempts = input<number | string | null>(3);
  readonly selectedAttemptsChange = output<number | null>();
  protected readonly current = computed(() => (this.value() === undefined ? this.selectedAttempts() : this.value()));
  protected readonly presets = attemptPresets;
}
