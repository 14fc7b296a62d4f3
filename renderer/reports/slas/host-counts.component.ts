import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { hostKind } from '../../monitoring/states';
import { linkToObjects } from '../../monitoring/status-lists/list-link';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { valuesOf } from '../../shared/records';
import type { HostsOfVerdict } from './slas.records';

export interface HostCount {
  /** English; translated here. */
  label: string;
  icon: string;
  colour: 'danger' | 'warning' | 'success' | 'secondary';
  hosts: HostsOfVerdict | undefined;
}

/** How many hosts there are of each kind; a number leads to the list of just these. */
@Component({
  selector: 'vtx-host-counts',
  imports: [TranslocoPipe],
  template: `
    @for (tile of tiles(); track tile.label) {
      <div>
        <i [class]="tile.icon + (tile.count ? ' text-' + tile.colour : '')" aria-hidden="true"></i>
        <b class="vtx-figures">
          @if (tile.url) {
            <a class="vtx-quiet-link" [href]="tile.url">{{ tile.count }}</a>
          } @else {
            {{ tile.count }}
          }
        </b>
        {{ tile.label | transloco }}
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--vtx-space-3);
      grid-auto-columns: minmax(0, 1fr);
      grid-auto-flow: column;
    }

    div {
      align-items: center;
      background: var(--vtx-surface);
      border: 1px solid var(--vtx-line);
      border-radius: var(--vtx-radius);
      color: var(--vtx-ink-muted);
      display: flex;
      gap: var(--vtx-space-2);
      padding: var(--vtx-space-2) var(--vtx-space-4);
    }

    b {
      color: var(--vtx-ink);
      font-size: var(--vtx-text-xl);
    }
  `,
})
export class HostCountsComponent {
  readonly counts = input.required<readonly HostCount[]>();
  private readonly permissions = inject(PermissionsService);
  protected readonly tiles = computed(() =>
    this.counts().map(({ hosts, ...tile }) => ({
      ...tile,
      count: hosts?.count ?? 0,
      url: hosts?.count && this.permissions.may('hosts.index') ? linkToObjects(hostKind, valuesOf(hosts.ids)) : null,
    })),
  );
}
