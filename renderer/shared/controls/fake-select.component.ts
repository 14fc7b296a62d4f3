import { Component } from '@angular/core';

/** A fixed text in the look of a select that can't be changed. */
@Component({
  selector: 'vtx-fake-select',
  template: `<select class="form-select" disabled>
    <option selected><ng-content /></option>
  </select>`,
})
export class FakeSelectComponent {}
