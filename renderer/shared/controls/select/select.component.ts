import { Component, forwardRef } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { SelectControl } from './select-control';
import { selectParts } from './select-parts';

/** One value from a list. */
@Component({
  selector: 'vtx-select',
  imports: [selectParts],
  templateUrl: './select.component.html',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SelectComponent), multi: true }],
})
export class SelectComponent<Value> extends SelectControl<Value> {
  constructor() {
    super({ multiple: false, grouped: false });
  }
}
