import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { CopyToClipboardComponent } from '../clipboard';
import { ModalComponent, ModalService } from '../overlays';

@Component({
  selector: 'vtx-filter-bookmark-export-modal',
  imports: [CopyToClipboardComponent, ModalComponent, TranslocoPipe],
  template: `
    <vtx-modal
      modalId="bookmarkExportModal"
      color="info"
      icon="fa-solid fa-share-nodes"
      [heading]="'Bookmark URL' | transloco"
    >
      <ng-template #body>
        <div class="d-flex align-items-center gap-2">
          <input
            #field
            class="form-control"
            readonly
            [attr.aria-label]="'Bookmark URL' | transloco"
            [value]="urlString()"
            (focus)="field.select()"
          />
          <vtx-copy-to-clipboard class="icon-only" [data]="urlString()" />
        </div>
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
