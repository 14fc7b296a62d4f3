import { CdkTrapFocus } from '@angular/cdk/a11y';
import { CdkConnectedOverlay, CdkOverlayOrigin } from '@angular/cdk/overlay';
import { Component, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ColumnsConfigExportModalComponent, ColumnsConfigImportModalComponent } from '../../shared/columns';
import { TickDirective } from '../../shared/controls';
import { ModalService, TooltipDirective } from '../../shared/overlays';
import type { ColumnChoice } from './column-choice';

/** The button "Columns" of a table and the panel where its user picks them. What is ticked shows at once. */
@Component({
  selector: 'vtx-column-chooser',
  imports: [
    CdkConnectedOverlay,
    CdkOverlayOrigin,
    CdkTrapFocus,
    ColumnsConfigExportModalComponent,
    ColumnsConfigImportModalComponent,
    TooltipDirective,
    TickDirective,
    TranslocoPipe,
  ],
  template: `
    <button
      #toggle
      #origin="cdkOverlayOrigin"
      type="button"
      class="btn btn-ghost"
      cdkOverlayOrigin
      [vtxTooltip]="'Columns' | transloco"
      [attr.aria-expanded]="isOpen()"
      (click)="isOpen.set(!isOpen())"
    >
      <i class="fa-solid fa-table-columns" aria-hidden="true"></i>
      <span class="visually-hidden">{{ 'Columns' | transloco }}</span>
    </button>
    <ng-template
      cdkConnectedOverlay
      cdkConnectedOverlayHasBackdrop
      cdkConnectedOverlayBackdropClass="cdk-overlay-transparent-backdrop"
      [cdkConnectedOverlayOrigin]="origin"
      [cdkConnectedOverlayOpen]="isOpen()"
      (backdropClick)="close()"
      (overlayKeydown)="$event.key === 'Escape' && close()"
    >
      <div
        class="vtx-menu panel"
        role="group"
        cdkTrapFocus
        cdkTrapFocusAutoCapture
        [attr.aria-label]="'Column configuration' | transloco"
      >
        <div class="columns">
          @for (column of choice().all; track column.key; let place = $index) {
            <label class="vtx-menu-item">
              <input
                type="checkbox"
                class="form-check-input m-0"
                [checked]="choice().flags()[place]"
                (change)="choice().toggle(place)"
              />
              {{ column.heading | transloco }}
            </label>
          }
        </div>
        <div class="foot">
          <button type="button" class="btn btn-sm btn-ghost" (click)="open('columnsConfigExportModal')">
            {{ 'Share' | transloco }}
          </button>
          <button type="button" class="btn btn-sm btn-ghost" (click)="open('columnsConfigImportModal')">
            {{ 'Import' | transloco }}
          </button>
          <button type="button" class="btn btn-sm btn-ghost" (click)="choice().getDefaultColumns()">
            {{ 'Reset to default' | transloco }}
          </button>
          <button type="button" class="btn btn-sm btn-primary" (click)="choice().saveColumnsConfig(); close()">
            {{ 'Save' | transloco }}
          </button>
        </div>
      </div>
    </ng-template>
    <vtx-columns-config-export-modal [configString]="choice().configString()" />
    <vtx-columns-config-import-modal
      [columnsTableKey]="choice().tableKey"
      [defaults]="choice().defaults"
      (toImport)="choice().setColumnConfig($event)"
    />
  `,
  styles: `
    .panel {
      margin-block-start: var(--vtx-space-1);
    }

    .columns {
      column-gap: var(--vtx-space-2);
      column-width: 13rem;
      columns: 2;
    }

    .vtx-menu-item {
      break-inside: avoid;
    }

    .foot {
      border-block-start: 1px solid var(--vtx-line);
      display: flex;
      gap: var(--vtx-space-2);
      justify-content: flex-end;
      margin-block-start: var(--vtx-space-1);
      padding: var(--vtx-space-2) var(--vtx-space-1) var(--vtx-space-1);
    }
  `,
})
export class ColumnChooserComponent {
  readonly choice = input.required<ColumnChoice>();
  protected readonly isOpen = signal(false);
  private readonly toggle = viewChild.required<ElementRef<HTMLElement>>('toggle');

  private readonly modals = inject(ModalService);

  protected open(modalId: string): void {
    this.close();
    this.modals.open(modalId);
  }

  protected close(): void {
    this.isOpen.set(false);
    this.toggle().nativeElement.focus();
  }
}
