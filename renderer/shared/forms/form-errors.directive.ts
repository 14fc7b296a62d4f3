import { Directive, input } from '@angular/core';
import type { FieldErrors } from '../requests';

/** On a form: its fields find their errors here, so that not each of them needs the record. */
@Directive({ selector: '[vtxFormErrors]' })
export class FormErrorsDirective {
  readonly vtxFormErrors = input.required<FieldErrors | null>();
}
