import { booleanAttribute, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** Whether the server can reach a CMDB. */
@Component({
  selector: 'vtx-online-offline',
  imports: [TranslocoPipe],
  template: `
    @if (isOnline()) {
      <span class="badge border border-success text-success">{{ 'Online' | transloco }}</span>
    } @else {
      <span class="badge border border-danger text-danger">{{ 'Offline' | transloco }}</span>
    }
  `,
})
export class OnlineOfflineComponent {
  readonly isOnline = input(false, { transform: booleanAttribute });
}
