import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { Observable } from 'rxjs';
import { BackButtonDirective } from '../../shared/history';
import {
  Column,
  ListAnswer,
  ListPageComponent,
  ListParameters,
  listProviders,
  ListState,
  RowTemplateDirective,
} from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import type { UsingAutoreport } from './autoreports.records';
import { AutoreportsService } from './autoreports.service';
import { reportActions } from './report-actions';

/** Which reports depend on an object, and the name of that object. */
export interface UsingReports extends ListAnswer {
  name: string;
  autoreports: UsingAutoreport[];
}

const everything = (): ListParameters => ({ scroll: true, page: 1, sort: '', direction: 'asc' });

/** The reports that show a host or a service, to be read before it is deleted. */
@Component({
  selector: 'vtx-using-reports',
  imports: [BackButtonDirective, ListPageComponent, RowTemplateDirective, TranslocoPipe],
  providers: [listProviders, provideDelete(AutoreportsService)],
  template: `
    <vtx-list-page
      icon="fa-solid fa-file-invoice"
      section="Autoreport Module"
      sectionUrl="/autoreport_module/autoreports/index"
      [heading]="heading()"
      [canAdd]="false"
      [list]="list"
      [columns]="columns"
      [rowActions]="actions"
    >
      <button listBack type="button" class="btn btn-default" vtxBackButton [fallbackUrl]="fallback()">
        <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
      </button>
      @if (list.answer(); as answer) {
        <p listNotice>
          {{ one() | transloco }} <b>{{ answer.name }}</b>
          {{ 'is used by {0} {0:autoreport/autoreports}' | transloco: { '0': list.rows().length } }}
        </p>
      }
      <ng-template [vtxRow]="list" let-row>
        <div role="cell" [title]="row.name">{{ row.name }}</div>
        <div role="cell" [title]="row.description ?? ''">{{ row.description }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class UsingReportsComponent {
  /** English texts, as all here. */
  readonly heading = input.required<string>();
  readonly one = input.required<string>();
  readonly fallback = input.required<string>();
  readonly usedBy = input.required<() => Observable<UsingReports>>();
  protected readonly list = new ListState<UsingAutoreport, UsingReports>({
    controller: 'autoreport_module/autoreports',
    parameters: everything,
    load: () => this.usedBy()(),
    rows: ({ autoreports }) => autoreports,
    item: ({ id, name }) => ({ id, displayName: name }),
    mayEdit: ({ allowEdit }) => allowEdit,
    unpaged: true,
  });
  protected readonly actions = reportActions(() => this.list, 'editStepTwo');
  protected readonly columns: Column[] = [
    { heading: marker('Auto report name'), width: 14, grow: 2 },
    { heading: marker('Description'), width: 14, grow: 3 },
  ];
}
