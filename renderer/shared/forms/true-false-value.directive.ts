import { Directive, ElementRef, forwardRef, inject, input, OnChanges } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';

/** Lets a check box carry the server's values, such as 1 and 0 or the bit of a state, in place of true and false. */
@Directive({
  selector: 'input[type=checkbox][trueFalseValue]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => TrueFalseValueDirective), multi: true }],
  host: { '(change)': 'report()' },
})
export class TrueFalseValueDirective implements ControlValueAccessor, OnChanges {
  readonly trueValue = input<unknown>(true);
  readonly falseValue = input<unknown>(false);
  private readonly box = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private written: unknown;
  private formChange: (value: unknown) => void = () => undefined;

  writeValue(value: unknown): void {
    this.written = value;
    this.ngOnChanges();
  }

  ngOnChanges(): void {
    this.box.checked = this.written === this.trueValue();
  }

  registerOnChange(callback: (value: unknown) => void): void {
    this.formChange = callback;
  }

  registerOnTouched(): void {
    // A check box that was only passed by is no entry
  }

  setDisabledState(disabled: boolean): void {
    this.box.disabled = disabled;
  }

  protected report(): void {
    this.written = this.box.checked ? this.trueValue() : this.falseValue();
    this.formChange(this.written);
  }
}
