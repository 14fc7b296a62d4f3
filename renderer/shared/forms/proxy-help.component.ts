import { Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PermissionDirective } from '../permissions/permission.directive';

/** Below a box "Use Proxy Server": leads to the proxy's settings, for those who may see them. */
@Component({
  selector: 'vtx-proxy-help',
  imports: [PermissionDirective, TranslocoPipe],
  template: `
    <a *vtxPermission="'proxy.index'" href="/proxy/index">{{
      'Determine if the configured proxy should be used.' | transloco
    }}</a>
    <ng-container *vtxPermission="'proxy.index'; negate: true">{{
      'Determine if the configured proxy should be used.' | transloco
    }}</ng-container>
  `,
  host: { class: 'form-text d-block' },
})
export class ProxyHelpComponent {}
