import { Component, input } from '@angular/core';
import { CopyToClipboardComponent } from './copy-to-clipboard.component';

/** A text to hand on: to be read, selected and copied. */
@Component({
  selector: 'vtx-copy-field',
  imports: [CopyToClipboardComponent],
  template: `
    <input
      #field
      class="form-control"
      readonly
      [id]="inputId()"
      [attr.aria-label]="label() || null"
      [value]="data()"
      (focus)="field.select()"
    />
    <vtx-copy-to-clipboard class="icon-only" [data]="data()" />
  `,
  host: { class: 'd-flex align-items-center gap-2' },
})
export class CopyFieldComponent {
  readonly inputId = input.required<string>();
  readonly data = input.required<string>();
  /** Where no label element names the field. */
  readonly label = input('');
}
