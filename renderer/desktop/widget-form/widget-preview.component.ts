import { Component, computed, input } from '@angular/core';
import { shortWidgetName } from '../../../src/bridge/custom-widget';
import type { CustomWidget } from '../../../src/bridge/records';
import { previewTiles } from './widget-fields';

/** The strip as it would look on the desktop, with example numbers. */
@Component({
  selector: 'vtx-widget-preview',
  template: `
    <div class="vtx-strip" aria-hidden="true">
      <div class="side">
        <div class="handle bg-dark"><i class="fa-solid fa-grip"></i></div>
        <div class="close">X</div>
      </div>
      <div class="main">
        <div class="name">{{ name() }}</div>
        <div class="cells">
          @for (tile of tiles(); track tile.widgetTemplateObjectId) {
            <div class="tile">
              <div [class]="'count bg-' + tile.look">
                <b>{{ $index + 2 }}</b> {{ tile.name }}
              </div>
              <div [class]="'unhandled-' + tile.look">⚠ 1</div>
            </div>
          } @empty {
            <div class="whole bg-ok-dark">&#x1f60e; OK</div>
          }
        </div>
      </div>
    </div>
  `,
  styleUrl: '../../../src/bridge/custom-widget.css',
  styles: `
    :host {
      display: block;
      overflow-x: auto;
    }

    .vtx-strip {
      outline: 1px solid var(--vtx-line);
      outline-offset: -1px;
      pointer-events: none;
    }

    .handle {
      color: #9ba6b4;
    }

    .close {
      text-align: center;
    }
  `,
})
export class WidgetPreviewComponent {
  readonly widget = input.required<CustomWidget>();
  protected readonly name = computed(() => shortWidgetName(this.widget().name));
  protected readonly tiles = computed(() => previewTiles(this.widget()));
}
