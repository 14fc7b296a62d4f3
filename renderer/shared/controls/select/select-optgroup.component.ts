import { Component, forwardRef } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { SelectControl } from './select-control';
import { selectParts } from './select-parts';

/** One value from a list in groups. */
@Component({
  selector: 'vtx-select-optgroup',
  imports: [selectParts],
  templateUrl: './select.component.html',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SelectOptgroupComponent), multi: true }],
})
export class SelectOptgroupComponent<Value> extends SelectControl<Value> {
  constructor() {
    super({ multiple: false, grouped: true });
  }
}
