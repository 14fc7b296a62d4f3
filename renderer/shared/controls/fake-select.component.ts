import { Component, input } from '@angular/core';

/** A fixed text in the look of a select that can't be changed. */
@Component({
  selector: 'vtx-fake-select',
  template: `<select class="form-select" disabled [id]="selectId()">
    <option selected><ng-content /></option>
  </select>`,
})
export class FakeSelectComponent {
  /** For the label of its field. */
  readonly selectId = input('');
}
