import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { hostKind } from '../states';
import { LinkedTextComponent } from '../../shared/markup';
import { marker } from '../../shared/translation/marker';
import { CommandDesk } from './command-desk.service';
import type { Care } from './object-view';

@Component({
  selector: 'vtx-planned-downtimes',
  imports: [LinkedTextComponent, TranslocoPipe],
  template: `
    @if (care().planned.length > 0) {
      <section class="card">
        <div class="card-header">
          <h5><i class="fa-solid fa-calendar-days" aria-hidden="true"></i> {{ heading() | transloco }}</h5>
        </div>
        <div class="rows">
          <table class="table table-sm table-striped mb-0">
            <thead>
              <tr>
                <th>{{ 'User' | transloco }}</th>
                <th>{{ 'Start time' | transloco }}</th>
                <th>{{ 'End time' | transloco }}</th>
                <th>{{ 'Comment' | transloco }}</th>
                <th class="text-end">{{ 'Cancel' | transloco }}</th>
              </tr>
            </thead>
            <tbody>
              @for (downtime of care().planned; track downtime.internalDowntimeId) {
                <tr>
                  <td>{{ downtime.authorName }}</td>
                  <td class="vtx-time">{{ downtime.scheduledStartTime }}</td>
                  <td class="vtx-time">{{ downtime.scheduledEndTime }}</td>
                  <td><vtx-linked-text [text]="downtime.commentData" /></td>
                  <td class="text-end">
                    @if (downtime.allowEdit && downtime.isCancellable) {
                      <button
                        type="button"
                        class="btn btn-sm btn-ghost"
                        [title]="'Cancel downtime' | transloco"
                        [attr.aria-label]="'Cancel downtime' | transloco"
                        (click)="desk.cancelDowntime(care(), downtime)"
                      >
                        <i class="fa-solid fa-trash" aria-hidden="true"></i>
                      </button>
                    }
                  </td>
                </tr>
              }
            </tbody>
          </table>
        </div>
      </section>
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    .card {
      container-type: inline-size;
    }

    // A host that is maintained each night has dozens: what its check says must stay in sight below them
    .rows {
      max-block-size: 10rem;
      overflow: auto;
    }

    thead th {
      background: var(--vtx-surface);
      inset-block-start: 0;
      position: sticky;
    }

    .card-header {
      padding: var(--vtx-space-1) var(--vtx-space-3);
    }

    i {
      color: var(--vtx-ink-muted);
    }

    h5 {
      font-size: var(--vtx-text-md);
    }

    th,
    td {
      padding: var(--vtx-space-1) var(--vtx-space-3);
    }

    .btn {
      padding-block: 0;
    }

    // The comment gives way, and where that isn't enough the times take two lines
    td:nth-child(4) {
      overflow-wrap: anywhere;
    }

    @container (min-width: 42rem) {
      td:not(:nth-child(4)) {
        white-space: nowrap;
      }
    }
  `,
})
export class PlannedDowntimesComponent {
  readonly care = input.required<Care>();
  /** The downtimes are those of a service's host. */
  readonly ofHost = input(false);
  protected readonly desk = inject(CommandDesk);
  protected readonly heading = computed(() => {
    if (this.ofHost()) return marker('Upcoming planned maintenance periods for the host of this service');
    return this.care().kind === hostKind
      ? marker('Upcoming planned maintenance periods for the host')
      : marker('Upcoming planned maintenance periods for the service');
  });
}
