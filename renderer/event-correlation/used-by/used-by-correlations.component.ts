import { booleanAttribute, Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { Observable } from 'rxjs';
import { Downloads } from '../../shared/downloads/downloads.service';
import { NotUsedByObjectComponent } from '../../shared/used-by/not-used-by-object.component';
import { BackButtonDirective } from '../../shared/history';
import {
  Column,
  ListCardComponent,
  listProviders,
  ListState,
  RowAction,
  RowTemplateDirective,
} from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { PageComponent } from '../../shared/pages/page.component';
import { leaveOnRefusal } from '../../shared/pages/refusal';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { serverPath } from '../../shared/requests';
import { marker } from '../../shared/translation/marker';
import { EventcorrelationListParams } from '../eventcorrelations.rules';
import { EventcorrelationsService } from '../eventcorrelations.service';
import type { CorrelationUsers, UsingCorrelation } from './using-correlations';

const controller = '/eventcorrelation_module/eventcorrelations';
const right = (action: string): string => `EventcorrelationModule.eventcorrelations.${action}`;

/** Which correlations use an object. What is used is told by the three pages. */
@Component({
  selector: 'vtx-used-by-correlations',
  imports: [
    BackButtonDirective,
    ListCardComponent,
    NotUsedByObjectComponent,
    PageComponent,
    RowTemplateDirective,
    TranslocoPipe,
  ],
  providers: [listProviders, provideDelete(EventcorrelationsService)],
  template: `
    <vtx-page
      icon="fa-solid fa-reply-all"
      [fills]="true"
      [heading]="heading() | transloco"
      [section]="'Event Correlations' | transloco"
      [sectionUrl]="index"
    >
      <ng-container pageActions>
        @if (canRefresh()) {
          <button type="button" class="btn btn-default" (click)="list.refresh()">
            <i class="fa-solid fa-arrows-rotate" aria-hidden="true"></i> {{ 'Refresh' | transloco }}
          </button>
        }
        <button type="button" class="btn btn-default" vtxBackButton [fallbackUrl]="index">
          <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
        </button>
      </ng-container>
      <div class="column">
        @if (list.answer(); as answer) {
          <p>
            {{ kind() | transloco }} <b>{{ '»{0}«' | transloco: { '0': answer.name } }}</b>
            {{ 'is used by {0} event {0:correlation/correlations}.' | transloco: { '0': answer.rows.length } }}
          </p>
        }
        @if (list.answer()?.rows?.length === 0) {
          <section class="card">
            <vtx-not-used-by-object>{{
              'This event correlation is not used by other event correlations' | transloco
            }}</vtx-not-used-by-object>
          </section>
        } @else {
          <vtx-list-card class="fills" [list]="list" [columns]="columns" [rowActions]="actions">
            <ng-template [vtxRow]="list" let-row>
              <div role="cell" [title]="row.name">
                @if (addressOf(row); as address) {
                  <a [href]="address">{{ row.name }}</a>
                } @else {
                  {{ row.name }}
                  <i
                    role="img"
                    class="fa-solid fa-eye-slash text-info"
                    [title]="hidden | transloco"
                    [attr.aria-label]="hidden | transloco"
                  ></i>
                }
              </div>
              <div role="cell" [title]="row.description">{{ row.description }}</div>
            </ng-template>
          </vtx-list-card>
        }
      </div>
    </vtx-page>
  `,
  styles: `
    :host {
      display: block;
      block-size: 100%;
    }

    .column {
      block-size: 100%;
      display: flex;
      flex-direction: column;
    }

    vtx-list-card {
      flex: 1;
      min-block-size: 0;
    }
  `,
})
export class UsedByCorrelationsComponent {
  readonly heading = input.required<string>();
  /** "Host" or "Service". */
  readonly kind = input.required<string>();
  readonly canRefresh = input(false, { transform: booleanAttribute });
  readonly usedBy = input.required<() => Observable<CorrelationUsers>>();
  /** Those who may change a correlation are led to this service in it. */
  readonly highlightServiceId = input<number>();
  private readonly permissions = inject(PermissionsService);
  private readonly downloads = inject(Downloads);
  protected readonly index = `${controller}/index`;
  protected readonly hidden = marker('This EVC contains Hosts you are not permitted to view');
  protected readonly list = new ListState({
    controller: 'eventcorrelation_module/eventcorrelations',
    parameters: EventcorrelationListParams,
    load: () => this.usedBy()(),
    rows: ({ rows }: CorrelationUsers) => rows,
    item: ({ id, name }) => ({ id, displayName: name }),
    mayEdit: ({ mayEdit }) => mayEdit,
    unpaged: true,
  });
  protected readonly columns: Column[] = [
    { heading: marker('Event correlation name'), width: 18, grow: 1 },
    { heading: marker('Description'), width: 18, grow: 2 },
  ];
  protected readonly actions: ('delete' | RowAction<UsingCorrelation>)[] = [
    {
      label: marker('Edit Correlation'),
      icon: 'fa-solid fa-gear',
      permission: right('editCorrelation'),
      allow: ({ mayEdit }) => mayEdit,
      route: ({ id }) => `${controller}/editCorrelation/${id}`,
    },
    {
      label: marker('Edit host'),
      icon: 'fa-solid fa-desktop',
      permission: 'hosts.edit',
      allow: ({ mayEdit }) => mayEdit,
      route: ({ id }) => `/hosts/edit/${id}`,
    },
    {
      label: marker('Used by'),
      icon: 'fa-solid fa-reply-all fa-flip-horizontal',
      permission: right('usedBy'),
      route: ({ id }) => `${controller}/usedBy/${id}`,
      separated: true,
    },
    {
      label: marker('View'),
      icon: 'fa-solid fa-eye',
      permission: right('view'),
      route: ({ id }) => `${controller}/view/${id}`,
      separated: true,
    },
    {
      label: marker('Summary view'),
      icon: 'fa-solid fa-table-cells',
      permission: right('summary_view'),
      route: ({ id }) => `${controller}/summary_view/${id}`,
    },
    {
      label: marker('Download as PDF'),
      icon: 'fa-solid fa-file-pdf',
      permission: right('view'),
      run: ({ id, name }) =>
        this.downloads.save(serverPath(`${controller}/summary_view_table/:id.pdf`, id), {}, `${name}.pdf`),
    },
    'delete',
  ];

  constructor() {
    leaveOnRefusal(this.list.failure);
  }

  protected addressOf({ id, mayView, mayEdit }: UsingCorrelation): string {
    const service = this.highlightServiceId();
    if (service && mayEdit && this.permissions.may(right('editCorrelation'))) {
      return `${controller}/editCorrelation/${id}?highlightServiceId=${service}`;
    }
    return mayView && this.permissions.may(right('view')) ? `${controller}/view/${id}` : '';
  }
}
