import { computed, Directive, inject, input, Input, signal } from '@angular/core';
import type { FieldErrors } from '../requests';
import { hasErrorAt } from './field-errors';
import { FormErrors } from './form-errors.directive';

/**
 * Marks its element as invalid while the server's record has an entry for the field. The record is the element's own or
 * that of the form around it (`vtxFormErrors`); beside `[formField]` it is always the form's.
 */
@Directive({ selector: '[vtxFormError]', host: { '[class.is-invalid]': 'invalid()' } })
export class FormErrorDirective {
  readonly errorField = input('');
  private readonly form = inject(FormErrors, { optional: true });
  private readonly own = signal<FieldErrors | null>(null);
  protected readonly invalid = computed(() => hasErrorAt(this.own() ?? this.form?.errors(), this.errorField()));

  @Input() set errors(errors: FieldErrors | readonly object[] | null) {
    // A form binding on the same element hands its own list of errors to every input of this name
    if (!Array.isArray(errors)) this.own.set(errors as FieldErrors | null);
  }
}
