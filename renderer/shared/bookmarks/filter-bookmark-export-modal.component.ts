import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { CopyFieldComponent } from '../clipboard';
import { ModalComponent, ModalService } from '../overlays';

@Component({
  selector: 'vtx-filter-bookmark-export-modal',
  imports: [CopyFieldComponent, ModalComponent, TranslocoPipe],
  template: `
    <vtx-modal
      modalId="bookmarkExportModal"
      color="info"
      icon="fa-solid fa-share-nodes"
      [heading]="'Bookmark URL' | transloco"
    >
      <ng-template #body>
        <vtx-copy-field inputId="bookmarkUrl" [label]="'Bookmark URL' | transloco" [data]="urlString()" />
      </ng-template>
      <ng-template #footer>
        <button type="button" class="btn btn-default" (click)="modals.close('bookmarkExportModal')">
          {{ 'Close' | transloco }}
        </button>
      </ng-template>
    </vtx-modal>
  `,
})
export class FilterBookmarkExportModalComponent {
  readonly urlString = input('');
  protected readonly modals = inject(ModalService);
}
