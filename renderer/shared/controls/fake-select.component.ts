import { Component } from '@angular/core';

/** A fixed text in the look of a select that can't be changed. */
@Component({
  selector: 'vtx-fake-select',
  template: `<span class="form-select vtx-fake-select" role="combobox" aria-disabled="true" aria-expanded="false">
    <span class="vtx-cut"><ng-content /></span>
  </span>`,
})
export class FakeSelectComponent {}
