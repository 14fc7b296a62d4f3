import { Component, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

export interface Tile {
  /** What is chosen: a file, a folder, a kind. */
  key: string;
  address: string;
  label: string;
}

/** Pictures to choose one from. With `deletable`, each has a bin. */
@Component({
  selector: 'vtx-picture-tiles',
  imports: [TranslocoPipe],
  template: `
    <ul>
      @for (tile of tiles(); track tile.key) {
        <li [class.chosen]="tile.key === chosen()">
          <button
            type="button"
            class="tile"
            [attr.aria-pressed]="tile.key === chosen()"
            [title]="tile.label"
            (click)="choose.emit(tile.key)"
          >
            <img alt="" loading="lazy" [src]="tile.address" />
            <span class="vtx-cut">{{ tile.label }}</span>
          </button>
          @if (deletable()) {
            <button
              type="button"
              class="btn btn-sm btn-default bin"
              [title]="'Delete' | transloco"
              [attr.aria-label]="'Delete {0}' | transloco: { '0': tile.label }"
              (click)="remove.emit(tile.key)"
            >
              <i class="fa-solid fa-trash" aria-hidden="true"></i>
            </button>
          }
        </li>
      } @empty {
        <li class="none">{{ 'No entries match the selection' | transloco }}</li>
      }
    </ul>
  `,
  styleUrl: './picture-tiles.component.scss',
})
export class PictureTilesComponent {
  readonly tiles = input.required<readonly Tile[]>();
  readonly chosen = input<string | null>();
  readonly deletable = input(false);
  readonly choose = output<string>();
  readonly remove = output<string>();
}
