import { NgTemplateOutlet } from '@angular/common';
import { Component, input } from '@angular/core';
import { Params, RouterLink } from '@angular/router';
import type { PermissionPath } from '../permissions/check-permission';
import { PermissionDirective } from '../permissions/permission.directive';

/** One entry in the menu of `vtx-actions-button`: a link, or, without a `url`, whatever its own click handler does. */
@Component({
  selector: 'vtx-actions-button-element',
  imports: [NgTemplateOutlet, PermissionDirective, RouterLink],
  template: `
    <ng-template #content><ng-content /></ng-template>
    @if (allow()) {
      <ng-container *vtxPermission="permission()">
        @if (url()) {
          <a class="vtx-menu-item" role="menuitem" [routerLink]="url()" [queryParams]="queryParams()">
            <ng-container [ngTemplateOutlet]="content" />
          </a>
        } @else {
          <button type="button" class="vtx-menu-item w-100" role="menuitem">
            <ng-container [ngTemplateOutlet]="content" />
          </button>
        }
      </ng-container>
    }
  `,
})
export class ActionsButtonElementComponent {
  readonly allow = input(true);
  readonly url = input('');
  readonly permission = input<PermissionPath>('');
  readonly queryParams = input<Params>();
}
