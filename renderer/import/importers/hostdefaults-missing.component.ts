import { Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PermissionDirective } from '../../shared/permissions/permission.directive';

/** Without host defaults imported hosts have no template. What is missing stands inside. */
@Component({
  selector: 'vtx-hostdefaults-missing',
  imports: [PermissionDirective, TranslocoPipe],
  template: `
    <div class="alert alert-warning" role="status">
      <i class="fa-solid fa-circle-exclamation" aria-hidden="true"></i>
      <div>
        <strong><ng-content /></strong>
        <div>{{ 'Please create at least one "Host defaults"' | transloco }}</div>
      </div>
      <a
        *vtxPermission="'ImportModule.HostDefaults.index'"
        class="btn btn-default"
        href="/import_module/HostDefaults/index"
      >
        {{ 'Go to "Host defaults"' | transloco }}
      </a>
    </div>
  `,
  styles: `
    .alert {
      display: flex;
      align-items: center;
      gap: var(--vtx-space-3);
      margin-block-end: var(--vtx-space-3);
    }

    .btn {
      margin-inline-start: auto;
    }
  `,
})
export class HostdefaultsMissingComponent {}
