import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LoadedDirective } from '../../shared/loaders';
import type { ShownObject } from './object-state';
import { ObjectStatusComponent } from './object-status.component';

/**
 * How one host or service is doing and what can be done about it, for modals and panels of other pages: what its own page
 * shows first, with placeholder and "Try again". Beside it stands one `vtx-object-modals`.
 */
@Component({
  selector: 'vtx-object-summary',
  imports: [LoadedDirective, ObjectStatusComponent, TranslocoPipe],
  template: `
    <ng-container *vtxLoaded="object().loaded; let shown; height: '20rem'">
      <dl>
        @if (shown.view.hostName; as host) {
          <dt>{{ 'Host' | transloco }}</dt>
          <dd>{{ host }}</dd>
        }
        <dt>{{ shown.view.kind.texts.one | transloco }}</dt>
        <dd>{{ shown.view.object.name }}</dd>
      </dl>
      <vtx-object-status brief [view]="shown.view" [actions]="object().source.actions" />
    </ng-container>
  `,
  styles: `
    :host {
      display: block;
    }

    dl {
      column-gap: var(--vtx-space-2);
      display: flex;
      flex-wrap: wrap;
      margin: 0 0 var(--vtx-space-3);
    }

    dt {
      color: var(--vtx-ink-muted);
      font-weight: 400;
    }

    dd {
      font-weight: 600;
      margin: 0 var(--vtx-space-3) 0 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class ObjectSummaryComponent {
  readonly object = input.required<ShownObject>();
}
