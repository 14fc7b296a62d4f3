import { CdkContextMenuTrigger, CdkMenu, CdkMenuItem, CdkMenuItemRadio, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, computed, ElementRef, inject, output, signal, viewChild } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { marker } from '../../shared/translation/marker';
import { MapItemTypes, MapLabelPositions } from '../maps.records';
import { MapEditor } from './map-editor';

export enum MapContextActionTypes {
  EDIT = 'edit',
  COPY = 'copy',
  LAYER = 'layer',
  DELETE = 'delete',
  LABEL_POSITION = 'labelPosition',
}

export interface ContextAction {
  key: string;
  type: MapContextActionTypes;
  /** The chosen layer. */
  z_index?: string;
  label_possition?: MapLabelPositions;
}

export interface MenuTarget {
  key: string;
  type: MapItemTypes;
  z_index: string;
  label_possition?: MapLabelPositions;
}

const sides = [
  { key: MapLabelPositions.TOP, label: marker('Top'), icon: 'fa-solid fa-arrow-up' },
  { key: MapLabelPositions.RIGHT, label: marker('Right'), icon: 'fa-solid fa-arrow-right' },
  { key: MapLabelPositions.BOTTOM, label: marker('Bottom'), icon: 'fa-solid fa-arrow-down' },
  { key: MapLabelPositions.LEFT, label: marker('Left'), icon: 'fa-solid fa-arrow-left' },
];

/**
 * What can be done with an element: one menu for all of a map's. A submenu opens under the pointer, and the click that
 * follows would close it: so each click opens it again.
 */
@Component({
  selector: 'vtx-element-menu',
  imports: [CdkContextMenuTrigger, CdkMenu, CdkMenuItem, CdkMenuItemRadio, CdkMenuTrigger, TranslocoPipe],
  template: `
    <span #trigger [cdkContextMenuTriggerFor]="menu" (cdkContextMenuClosed)="closed()"></span>
    <ng-template #menu>
      <div class="vtx-menu" cdkMenu>
        <button type="button" class="vtx-menu-item" cdkMenuItem (cdkMenuItemTriggered)="choose(types.EDIT)">
          <i class="fa-solid fa-gear" aria-hidden="true"></i>{{ 'Edit' | transloco }}
        </button>
        @if (isCopyable()) {
          <button type="button" class="vtx-menu-item" cdkMenuItem (cdkMenuItemTriggered)="choose(types.COPY)">
            <i class="fa-solid fa-copy" aria-hidden="true"></i>{{ 'Copy' | transloco }}
          </button>
        }
        @if (hasMore()) {
          <div class="vtx-menu-divider" role="separator"></div>
          @if (editor.layers().length > 0) {
            <button
              #layersTrigger="cdkMenuTriggerFor"
              type="button"
              class="vtx-menu-item"
              cdkMenuItem
              [cdkMenuTriggerFor]="layers"
              (click)="layersTrigger.open()"
            >
              <i class="fa-solid fa-layer-group" aria-hidden="true"></i>{{ 'Layers' | transloco }}
              <i class="fa-solid fa-chevron-right more" aria-hidden="true"></i>
            </button>
          }
          @if (hasLabel()) {
            <button
              #labelsTrigger="cdkMenuTriggerFor"
              type="button"
              class="vtx-menu-item"
              cdkMenuItem
              [cdkMenuTriggerFor]="labels"
              (click)="labelsTrigger.open()"
            >
              <i class="fa-solid fa-text-height" aria-hidden="true"></i>{{ 'Label position' | transloco }}
              <i class="fa-solid fa-chevron-right more" aria-hidden="true"></i>
            </button>
          }
          <div class="vtx-menu-divider" role="separator"></div>
        }
        <button
          type="button"
          class="vtx-menu-item text-danger"
          cdkMenuItem
          (cdkMenuItemTriggered)="choose(types.DELETE)"
        >
          <i class="fa-solid fa-trash" aria-hidden="true"></i>{{ 'Delete' | transloco }}
        </button>
      </div>
    </ng-template>
    <ng-template #layers>
      <div class="vtx-menu" cdkMenu>
        @for (layer of editor.layers(); track layer.key) {
          @let isChosen = layer.key === '' + target()?.z_index;
          <button
            type="button"
            class="vtx-menu-item"
            cdkMenuItemRadio
            [cdkMenuItemChecked]="isChosen"
            (cdkMenuItemTriggered)="choose(types.LAYER, { z_index: layer.key })"
          >
            <i [class.fa-check]="isChosen" class="fa-solid" aria-hidden="true"></i>{{ layer.value }}
          </button>
        }
      </div>
    </ng-template>
    <ng-template #labels>
      <div class="vtx-menu" cdkMenu>
        @for (side of sides; track side.key) {
          <button
            type="button"
            class="vtx-menu-item"
            cdkMenuItemRadio
            [class.active]="side.key === +(target()?.label_possition ?? 0)"
            [cdkMenuItemChecked]="side.key === +(target()?.label_possition ?? 0)"
            (cdkMenuItemTriggered)="choose(types.LABEL_POSITION, { label_possition: side.key })"
          >
            <i [class]="side.icon" aria-hidden="true"></i>{{ side.label | transloco }}
          </button>
        }
      </div>
    </ng-template>
  `,
  styles: `
    .more {
      color: var(--vtx-ink-muted);
      font-size: var(--vtx-text-xs);
      margin-inline-start: auto;
    }
  `,
})
export class ElementMenuComponent {
  readonly contextActionEvent = output<ContextAction>();
  protected readonly editor = inject(MapEditor);
  protected readonly types = MapContextActionTypes;
  protected readonly sides = sides;
  protected readonly target = signal<MenuTarget | undefined>(undefined);
  protected readonly isCopyable = computed(() => this.target()?.type !== MapItemTypes.BACKGROUND);
  protected readonly hasLabel = computed(() =>
    [MapItemTypes.ITEM, MapItemTypes.SUMMARYITEM].includes(this.target()?.type ?? MapItemTypes.TEXT),
  );
  protected readonly hasMore = computed(
    () => this.isCopyable() && (this.editor.layers().length > 0 || this.hasLabel()),
  );
  private readonly trigger = viewChild.required<ElementRef<HTMLElement>>('trigger');
  private opener: HTMLElement | null = null;

  open(target: MenuTarget, { button, clientX, clientY }: MouseEvent, opener: HTMLElement): void {
    this.target.set(target);
    this.opener = opener;
    // handed on as an event: only then does the menu know the mouse button that is still to be let go
    this.trigger().nativeElement.dispatchEvent(new MouseEvent('contextmenu', { button, clientX, clientY }));
  }

  protected choose(type: MapContextActionTypes, more: Partial<ContextAction> = {}): void {
    const target = this.target();
    if (target) this.contextActionEvent.emit({ key: target.key, type, ...more });
  }

  /** Whoever came with the keyboard goes on at the element. */
  protected closed(): void {
    this.opener?.focus({ preventScroll: true });
  }
}
