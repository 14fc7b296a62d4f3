import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { BackButtonDirective } from '../../shared/history';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';
import { ResourceStatusComponent } from './resource-status.component';
import type { ResourceStatusLog, ResourceStatusLogAnswer } from './resources.records';
import { lookOf, nameOf, ResourceStatusLogListParams } from './resources.rules';
import { ResourcesService } from './resources.service';

/** How a resource stood from day to day, and who said so. */
@Component({
  selector: 'vtx-resources-statuslog',
  imports: [BackButtonDirective, ListPageComponent, ResourceStatusComponent, RowTemplateDirective, TranslocoPipe],
  providers: [listProviders],
  template: `
    <vtx-list-page
      heading="Resources"
      subheading="Status log"
      icon="fa-solid fa-cubes"
      [list]="list"
      [columns]="columns"
    >
      <button listBack type="button" class="btn btn-default" vtxBackButton fallbackUrl="/scm_module/resources/index">
        <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
      </button>
      <ng-template [vtxRow]="list" let-entry>
        <div role="cell">
          <time [attr.datetime]="entry.state_time">{{ entry.state_time }}</time>
          <span class="aside">{{ entry.timeAgoInWords }}</span>
        </div>
        <div role="cell" class="status">
          <vtx-resource-status [status]="entry.status" /> {{ lookOf(entry.status).label | transloco }}
        </div>
        <div role="cell">
          @if (entry.user; as user) {
            @if (mayEditUsers()) {
              <a [href]="'/users/edit/' + user.id">{{ nameOf(user) }}</a>
            } @else {
              {{ nameOf(user) }}
            }
          }
        </div>
        <div role="cell" class="cell-wrap">
          @if (entry.comment) {
            <blockquote [class]="'said-' + entry.status">{{ entry.comment }}</blockquote>
          }
        </div>
      </ng-template>
    </vtx-list-page>
  `,
  styles: `
    .status {
      align-items: center;
      display: flex;
      gap: var(--vtx-space-2);
    }

    blockquote {
      --tone: var(--vtx-line-strong);
      background: color-mix(in srgb, var(--tone) 9%, var(--vtx-surface));
      border-inline-start: 3px solid var(--tone);
      font-size: inherit;
      margin: 0;
      padding: 2px var(--vtx-space-2);
    }

    .said-1 {
      --tone: var(--vtx-state-ok);
    }

    .said-2 {
      --tone: var(--vtx-state-warning);
    }

    .said-3 {
      --tone: var(--vtx-state-critical);
    }
  `,
})
export class ResourcesStatuslogComponent {
  readonly id = input.required<string>();
  private readonly resources = inject(ResourcesService);
  private readonly permissions = inject(PermissionsService);
  protected readonly mayEditUsers = computed(() => this.permissions.may('users.edit'));
  protected readonly lookOf = lookOf;
  protected readonly nameOf = nameOf;
  protected readonly list = new ListState<ResourceStatusLog, ResourceStatusLogAnswer>({
    parameters: ResourceStatusLogListParams,
    load: (parameters) => this.resources.getStatuslog(this.id(), parameters),
    rows: ({ statuslog }) => statuslog,
  });
  protected readonly columns: Column[] = [
    { heading: marker('Time'), width: 19 },
    { heading: marker('Status'), width: 8 },
    { heading: marker('Commented by'), width: 10 },
    { heading: marker('Comment'), width: 12, grow: 1 },
  ];
}
