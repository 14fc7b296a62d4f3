import { Component, forwardRef } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { SelectControl } from './select-control';
import { selectParts } from './select-parts';

/** Several values from a list in groups; a click on a group's heading chooses the whole group. */
@Component({
  selector: 'vtx-multi-select-optgroup',
  imports: [selectParts],
  templateUrl: './select.component.html',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => MultiSelectOptgroupComponent), multi: true }],
})
export class MultiSelectOptgroupComponent<Value> extends SelectControl<Value[]> {
  constructor() {
    super({ multiple: true, grouped: true });
  }
}
