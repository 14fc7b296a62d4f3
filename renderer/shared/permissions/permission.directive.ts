import { booleanAttribute, Directive, effect, inject, input, TemplateRef, ViewContainerRef } from '@angular/core';
import type { PermissionPath } from './check-permission';
import { PermissionsService } from './permissions.service';

/** Shows its template only to users with the right, or, negated, only to those without it. Follows the rights. */
@Directive({ selector: '[vtxPermission]' })
export class PermissionDirective {
  readonly vtxPermission = input.required<PermissionPath>();
  readonly vtxPermissionNegate = input(false, { transform: booleanAttribute });

  constructor() {
    const permissions = inject(PermissionsService);
    const template = inject(TemplateRef);
    const container = inject(ViewContainerRef);
    effect(() => {
      const loaded = Object.keys(permissions.permissions()).length > 0;
      const shown = loaded && permissions.may(this.vtxPermission()) !== this.vtxPermissionNegate();
      if (shown && container.length === 0) container.createEmbeddedView(template);
      if (!shown) container.clear();
    });
  }
}
