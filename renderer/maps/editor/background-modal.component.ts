import { Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { DropAreaComponent, type UploadAnswer } from '../../shared/controls';
import { LoadedDirective } from '../../shared/loaders';
import { ModalComponent } from '../../shared/overlays';
import { MapEditor } from './map-editor';
import { MapGalleries, uploadedName } from './map-galleries';
import { PictureTilesComponent } from './picture-tiles.component';

export const backgroundModalId = 'changeBackgroundModal';

/** The pictures that a map can lie on. */
@Component({
  selector: 'vtx-background-modal',
  imports: [DropAreaComponent, LoadedDirective, ModalComponent, PictureTilesComponent, TranslocoPipe],
  template: `
    <vtx-modal
      icon="fa-solid fa-image"
      [modalId]="modalId"
      [heading]="'Change background image' | transloco"
      (opened)="galleries.backgrounds.load()"
    >
      <ng-template #body>
        <div class="vtx-fields">
          @if (editor.map()?.background) {
            <div class="remove" [class.broken]="brokenImageDetected()">
              <i class="fa-solid fa-triangle-exclamation" aria-hidden="true"></i>
              <div>
                <strong>{{ 'Remove background from map!' | transloco }}</strong>
                @if (brokenImageDetected()) {
                  <p>{{ 'The picture of this map is no longer on the server.' | transloco }}</p>
                }
                <p>{{ 'If no background image is desired, it can be removed here' | transloco }}</p>
              </div>
              <button type="button" class="btn btn-default" (click)="editor.resetBackground()">
                {{ 'Remove background' | transloco }}
              </button>
            </div>
          }
          <div>
            <vtx-picture-tiles
              *vtxLoaded="galleries.backgroundTiles; let tiles"
              [deletable]="true"
              [tiles]="tiles"
              [chosen]="editor.map()?.background"
              (choose)="changeBackground($event)"
              (remove)="galleries.deleteBackground($event)"
            />
          </div>
          <vtx-drop-area
            id="backgroundDropzone"
            accept="image/gif,image/jpeg,image/png"
            [path]="editor.uploadPath('upload')"
            [fields]="editor.uploadFields()"
            [limit]="editor.maxUploadLimit()"
            (uploaded)="take($event)"
          />
        </div>
      </ng-template>
    </vtx-modal>
  `,
  styles: `
    .remove {
      align-items: center;
      background: var(--vtx-surface-sunken);
      border: 1px solid var(--vtx-line);
      border-radius: var(--vtx-radius);
      display: flex;
      gap: var(--vtx-space-3);
      padding: var(--vtx-space-3);

      > i {
        color: var(--vtx-warning-ink);
        font-size: var(--vtx-text-2xl);
      }

      > div {
        flex: 1;
      }

      p {
        color: var(--vtx-ink-muted);
        margin: 0;
      }
    }

    .broken p:first-of-type {
      color: var(--vtx-critical-ink);
    }
  `,
})
export class BackgroundModalComponent {
  protected readonly editor = inject(MapEditor);
  protected readonly galleries = inject(MapGalleries);
  protected readonly modalId = backgroundModalId;
  protected readonly brokenImageDetected = computed(() => {
    const backgrounds = this.galleries.backgrounds.value()?.backgrounds;
    const shown = this.editor.map()?.background;
    return Boolean(shown && backgrounds && !backgrounds.some(({ image }) => image === shown));
  });

  protected changeBackground(image: string): void {
    const chosen = this.galleries.backgrounds.value()?.backgrounds.find((background) => background.image === image);
    this.editor.changeBackground(chosen ?? { image, thumbnail: '' });
  }

  /** Who sends a picture for an empty map wants to see it there. */
  protected take(answer: UploadAnswer): void {
    this.galleries.backgrounds.load();
    if (!this.editor.map()?.background) this.changeBackground(uploadedName(answer));
  }
}
