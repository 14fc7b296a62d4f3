import { Component, input, model } from '@angular/core';

/** One yes or no of a widget's filter. */
@Component({
  selector: 'vtx-widget-flag',
  template: `
    <label class="form-check">
      <input #box type="checkbox" class="form-check-input" [checked]="on()" (change)="on.set(box.checked)" />
      <span class="form-check-label">{{ label() }}</span>
    </label>
  `,
  styles: `
    .form-check {
      margin: 0;
    }
  `,
})
export class WidgetFlagComponent {
  /** Translated. */
  readonly label = input.required<string>();
  readonly on = model<boolean>();
}
