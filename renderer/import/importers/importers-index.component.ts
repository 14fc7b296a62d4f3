import { Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { Loaded } from '../../shared/loaders';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import { editAddresses, importChangelog } from '../shared';
import { HostdefaultsMissingComponent } from './hostdefaults-missing.component';
import { ImporterListParams } from './importers.rules';
import { ImportersService } from './importers.service';

const controller = 'import_module/importers';

@Component({
  selector: 'vtx-importers-index',
  imports: [HostdefaultsMissingComponent, ListPageComponent, RowTemplateDirective, TranslocoPipe],
  providers: [listProviders, provideDelete(ImportersService)],
  template: `
    <vtx-list-page
      showsWay
      heading="Importers"
      subheading="Overview"
      icon="fa-solid fa-file-import"
      [list]="list"
      [columns]="columns"
      [rowActions]="['edit', changelog, 'delete']"
      [massActions]="['delete']"
    >
      @if (lacksHostdefaults()) {
        <vtx-hostdefaults-missing listNotice>{{ 'No "Host defaults" defined' | transloco }}</vtx-hostdefaults-missing>
      }
      <ng-template [vtxRow]="list" let-row>
        <div role="cell" [title]="row.name">
          @if (addressOf(row); as address) {
            <a [href]="address">{{ row.name }}</a>
          } @else {
            {{ row.name }}
          }
        </div>
        <div role="cell" [title]="row.description">{{ row.description }}</div>
        <div role="cell" [title]="row.container">{{ row.container }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class ImportersIndexComponent {
  private readonly importers = inject(ImportersService);
  private readonly hostdefaults = new Loaded({ load: () => this.importers.getHostdefaults() });
  protected readonly lacksHostdefaults = computed(() => this.hostdefaults.value()?.length === 0);
  protected readonly list = new ListState({
    controller,
    parameters: ImporterListParams,
    load: this.importers.getImporters,
    rows: ({ importers }) => importers,
    item: ({ id, name }) => ({ id, displayName: name }),
    mayEdit: ({ allowEdit }) => allowEdit,
    keepsButton: true,
    deletesNothing: () => true,
    beforeLoad: () => this.hostdefaults.poll(),
  });
  protected readonly addressOf = editAddresses(controller);
  protected readonly changelog = importChangelog('Importer');
  protected readonly columns: Column[] = [
    {
      heading: marker('Name'),
      sort: 'Importers.name',
      filter: { kind: 'text', placeholder: marker('Filter by importer name') },
      width: 14,
      grow: 2,
    },
    {
      heading: marker('Description'),
      sort: 'Importers.description',
      filter: { kind: 'text', placeholder: marker('Filter by importer description') },
      width: 14,
      grow: 3,
    },
    { heading: marker('Container'), width: 12, grow: 1 },
  ];
}
