import { Component, input } from '@angular/core';

@Component({
  selector: 'vtx-badge-outline',
  template: `<span [class]="'badge border border-' + color() + ' text-' + color()"><ng-content /></span>`,
})
export class BadgeOutlineComponent {
  /** A colour name of the theme, such as "success". */
  readonly color = input('primary');
}
