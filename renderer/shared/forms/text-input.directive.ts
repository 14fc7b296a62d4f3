import { Directive, forwardRef } from '@angular/core';
import { DefaultValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';

/**
 * What is typed into a text input is a text. Without this, `[formField]` takes a field that holds null for one of numbers:
 * it drops words, and makes 7 of "007".
 */
@Directive({
  selector: 'input[vtxText]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => TextInputDirective), multi: true }],
})
export class TextInputDirective extends DefaultValueAccessor {}
