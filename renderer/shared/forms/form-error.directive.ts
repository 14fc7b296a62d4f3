import { computed, Directive, input, Input, signal } from '@angular/core';
import type { FieldErrors } from '../requests';
import { hasErrorAt } from './field-errors';

/** Marks its element as invalid while the server's record has an entry for the field. */
@Directive({ selector: '[vtxFormError]', host: { '[class.is-invalid]': 'invalid()' } })
export class FormErrorDirective {
  readonly errorField = input('');
  private readonly record = signal<FieldErrors | null>(null);
  protected readonly invalid = computed(() => hasErrorAt(this.record(), this.errorField()));

  @Input() set errors(errors: FieldErrors | null) {
    // A form binding on the same element hands its own list of errors to every input of this name
    if (!Array.isArray(errors)) this.record.set(errors);
  }
}
