import { Component, inject, signal } from '@angular/core';
import { FilterBookmarkComponent } from '../shared/bookmarks';
import { CopyToClipboardComponent, ObjectUuidComponent, RegexHelperTooltipComponent } from '../shared/clipboard';
import {
  ColumnsConfigExportModalComponent,
  ColumnsConfigImportModalComponent,
  columnConfigText,
} from '../shared/columns';
import { ModalService } from '../shared/overlays';

@Component({
  selector: 'vtx-filters-section',
  imports: [
    ColumnsConfigExportModalComponent,
    ColumnsConfigImportModalComponent,
    CopyToClipboardComponent,
    FilterBookmarkComponent,
    ObjectUuidComponent,
    RegexHelperTooltipComponent,
  ],
  template: `
    <div class="card mb-3">
      <div class="card-header">
        <vtx-filter-bookmark controller="Hosts" action="index" [filter]="filter" (selected)="chosen.set($event)" />
      </div>
      <div class="card-body">
        Chosen filter: <code>{{ chosen() }}</code>
      </div>
    </div>
    <div class="card">
      <div class="card-body d-flex align-items-center gap-4">
        <vtx-object-uuid uuid="c36b8048-93ce-4385-ac19-ab5c90574b77" />
        <vtx-copy-to-clipboard data="copied">A text</vtx-copy-to-clipboard>
        <vtx-regex-helper-tooltip />
        <button type="button" class="btn btn-default" (click)="modals.open('columnsConfigExportModal')">
          Share columns
        </button>
        <button type="button" class="btn btn-default" (click)="modals.open('columnsConfigImportModal')">
          Import columns
        </button>
        <code>{{ columns() }}</code>
      </div>
    </div>
    <vtx-columns-config-export-modal [configString]="config" />
    <vtx-columns-config-import-modal
      columnsTableKey="HostsIndexColumns"
      [defaults]="[true, false, true]"
      (toImport)="columns.set($event)"
    />
  `,
})
export class FiltersSection {
  protected readonly modals = inject(ModalService);
  protected readonly filter = { 'Hosts.name': 'web' };
  protected readonly chosen = signal('');
  protected readonly columns = signal([true, false, true]);
  protected readonly config = columnConfigText('HostsIndexColumns', [true, false, true]);
}
