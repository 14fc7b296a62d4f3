import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { CopyFieldComponent } from '../clipboard';
import { ModalComponent, ModalService } from '../overlays';

@Component({
  selector: 'vtx-columns-config-export-modal',
  imports: [CopyFieldComponent, ModalComponent, TranslocoPipe],
  template: `
    <vtx-modal
      modalId="columnsConfigExportModal"
      color="info"
      icon="fa-solid fa-share-nodes"
      [heading]="'Share column configuration' | transloco"
    >
      <ng-template #body>
        <label class="form-label" for="columnsConfigExport">
          {{ 'Share this column configuration string' | transloco }}
        </label>
        <vtx-copy-field inputId="columnsConfigExport" [data]="configString()" />
      </ng-template>
      <ng-template #footer>
        <button type="button" class="btn btn-default" (click)="modals.close('columnsConfigExportModal')">
          {{ 'Close' | transloco }}
        </button>
      </ng-template>
    </vtx-modal>
  `,
})
export class ColumnsConfigExportModalComponent {
  readonly configString = input('');
  protected readonly modals = inject(ModalService);
}
