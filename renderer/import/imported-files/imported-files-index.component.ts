import { Component, computed, inject } from '@angular/core';
import {
  Column,
  ListPageComponent,
  listProviders,
  ListState,
  ObjectEntry,
  RowAction,
  RowTemplateDirective,
} from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';
import { rowTexts } from '../../shared/translation/row-texts';
import type { ImportedFileRow } from './imported-files.records';
import { ImportedFileListParams } from './imported-files.rules';
import { ImportedFilesService } from './imported-files.service';

const viewOf = ({ id }: ImportedFileRow): string => `/import_module/ImportedFiles/view/${id}`;

@Component({
  selector: 'vtx-imported-files-index',
  imports: [ListPageComponent, RowTemplateDirective],
  providers: [listProviders, provideDelete(ImportedFilesService)],
  template: `
    <vtx-list-page
      section="Imported Files"
      sectionUrl="/import_module/ImportedFiles/index"
      heading="Imported Files"
      subheading="overview"
      icon="fa-solid fa-file-import"
      [canAdd]="false"
      [list]="list"
      [columns]="columns"
      [rowActions]="actions"
      [massActions]="['delete']"
    >
      <ng-template [vtxRow]="list" let-row>
        <div role="cell" [title]="row.filename">
          <a [attr.href]="mayView() ? '/import_module/ImportedFiles/view/' + row.id : null">{{ row.filename }}</a>
        </div>
        @for (text of [row.importer?.name, row.full_name, row.container]; track $index) {
          <div role="cell" [title]="text ?? ''">
            @if (text) {
              {{ text }}
            } @else {
              <i class="fa-solid fa-xmark text-danger" role="img" [title]="texts().unknown"></i>
            }
          </div>
        }
        <div role="cell" class="text-end">{{ row.humanFilesize }}</div>
        <div role="cell">
          <time>{{ row.created }}</time>
        </div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class ImportedFilesIndexComponent {
  private readonly files = inject(ImportedFilesService);
  private readonly permissions = inject(PermissionsService);
  protected readonly mayView = computed(() => this.permissions.may('importmodule.ImportedFiles.view'));
  protected readonly list = new ListState({
    controller: 'import_module/ImportedFiles',
    parameters: ImportedFileListParams,
    load: this.files.getIndex,
    rows: ({ importedfiles }) => importedfiles,
    item: ({ id, filename }) => ({ id, displayName: filename }),
    mayEdit: ({ allowEdit }) => allowEdit,
  });
  protected readonly texts = rowTexts({ unknown: marker('Unknown') });
  protected readonly actions: (ObjectEntry | RowAction<ImportedFileRow>)[] = [
    {
      label: marker('View'),
      icon: 'fa-solid fa-eye',
      permission: 'ImportModule.ImportedFiles.view',
      route: viewOf,
      buttonRoute: (file) => (file.allowEdit ? viewOf(file) : null),
    },
    {
      label: marker('Download'),
      icon: 'fa-solid fa-download',
      permission: 'importmodule.ImportedFiles.download',
      run: (file) => this.files.download(file),
    },
    'delete',
  ];
  protected readonly columns: Column[] = [
    {
      heading: marker('File name'),
      sort: 'ImportedFiles.filename',
      filter: { kind: 'text', placeholder: marker('Filter by file name') },
      width: 12,
      grow: 2,
    },
    { heading: marker('Importer'), sort: 'Importers.name', width: 8, grow: 1 },
    { heading: marker('User'), width: 7.5, grow: 1 },
    { heading: marker('Container'), width: 7.5, grow: 1 },
    { heading: marker('File size'), sort: 'ImportedFiles.file_size', width: 6.75, align: 'end' },
    { heading: marker('Created'), sort: 'ImportedFiles.created', width: 10 },
  ];
}
