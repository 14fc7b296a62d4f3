import { Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';
import { hostListTabs } from '../host-list-tabs';
import { DeletedHostListParams, DeletedHostsService } from './deleted-hosts.service';

@Component({
  selector: 'vtx-deleted-hosts-index',
  imports: [ListPageComponent, RowTemplateDirective, TranslocoPipe],
  providers: [listProviders],
  template: `
    <vtx-list-page
      heading="Deleted hosts"
      subheading="overview"
      icon="fa-solid fa-trash"
      newUrl="/hosts/add"
      newPermission="hosts.add"
      [list]="list"
      [tabs]="tabs"
      [columns]="columns"
    >
      <ng-template [vtxRow]="list" let-row>
        <div role="cell" [title]="row.DeletedHost.name">{{ row.DeletedHost.name }}</div>
        <div role="cell">{{ row.DeletedHost.uuid }}</div>
        <div role="cell" class="vtx-time">{{ row.DeletedHost.created }}</div>
        <div role="cell">
          @if (row.DeletedHost.perfdataDeleted) {
            <span class="badge vtx-tint bg-success">{{ 'Yes' | transloco }}</span>
          } @else {
            <span class="badge vtx-tint bg-info">{{ 'Pending' | transloco }}</span>
          }
        </div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class DeletedHostsIndexComponent {
  private readonly deletedHosts = inject(DeletedHostsService);
  protected readonly list = new ListState({
    parameters: DeletedHostListParams,
    load: (parameters) => this.deletedHosts.getIndex(parameters),
    rows: (answer) => answer.deletedHosts,
    rowId: ({ DeletedHost }) => DeletedHost.uuid,
  });
  protected readonly tabs = hostListTabs('/deletedHosts/index');
  protected readonly columns: Column[] = [
    {
      heading: marker('Host name'),
      sort: 'DeletedHosts.name',
      filter: { kind: 'text', placeholder: marker('Filter by host name'), regex: true },
      width: 12,
      grow: 2,
    },
    { heading: marker('UUID'), sort: 'DeletedHosts.uuid', width: 20 },
    { heading: marker('Date'), sort: 'DeletedHosts.created', width: 12, grow: 1 },
    { heading: marker('Performance data deleted'), sort: 'DeletedHosts.deleted_perfdata', width: 13 },
  ];
}
