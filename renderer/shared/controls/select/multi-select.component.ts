import { Component, forwardRef } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { SelectControl } from './select-control';
import { selectParts } from './select-parts';

/** Several values from a list, shown as chips. */
@Component({
  selector: 'vtx-multi-select',
  imports: [selectParts],
  templateUrl: './select.component.html',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => MultiSelectComponent), multi: true }],
})
export class MultiSelectComponent<Value> extends SelectControl<Value[]> {
  constructor() {
    super({ multiple: true, grouped: false });
  }
}
