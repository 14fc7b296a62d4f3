import { Directive, input, Signal } from '@angular/core';
import type { FieldErrors } from '../requests';

/** Where the fields of a form find what the server refused. */
export abstract class FormErrors {
  abstract readonly errors: Signal<FieldErrors | null>;
}

/** On a form: its fields find their errors here, so that not each of them needs the record. */
@Directive({
  selector: '[vtxFormErrors]',
  providers: [{ provide: FormErrors, useExisting: FormErrorsDirective }],
})
export class FormErrorsDirective implements FormErrors {
  readonly errors = input.required<FieldErrors | null>({ alias: 'vtxFormErrors' });
}
