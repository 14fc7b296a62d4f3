import { Component, computed, input } from '@angular/core';
import type { FieldErrors } from '../requests';
import { messagesAt } from './field-errors';

/** The server's messages for one field, under that field. */
@Component({
  selector: 'vtx-form-feedback',
  template: `
    @for (message of messages(); track $index) {
      <div class="invalid-feedback d-block">{{ message }}</div>
    }
  `,
})
export class FormFeedbackComponent {
  readonly errors = input<FieldErrors | null>(null);
  readonly errorField = input.required<string>();
  protected readonly messages = computed(() => messagesAt(this.errors(), this.errorField()));
}
