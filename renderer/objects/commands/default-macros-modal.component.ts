import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LoadedNoticeComponent, type ShownValue } from '../../shared/loaders';
import { ModalComponent } from '../../shared/overlays';
import type { DefaultMacroCategory } from './commands.records';

/** What every command line may use, and what it means. */
@Component({
  selector: 'vtx-default-macros-modal',
  imports: [LoadedNoticeComponent, ModalComponent, TranslocoPipe],
  template: `
    <button type="button" class="btn btn-default" (click)="modal.open()">
      <i class="fa-solid fa-dollar-sign" aria-hidden="true"></i> {{ 'Default macros overview' | transloco }}
    </button>
    <vtx-modal #modal modalId="defaultMacrosMacrosModal" [heading]="'List of all available default macros' | transloco">
      <ng-template #body>
        @if (source(); as macros) {
          <vtx-loaded-notice [of]="macros" />
        }
        @for (group of defaultMacros(); track group.category) {
          <h3 class="h6">{{ group.category }}</h3>
          <table class="table table-sm">
            <thead>
              <tr>
                <th scope="col">{{ 'Macro' | transloco }}</th>
                <th scope="col">{{ 'Description' | transloco }}</th>
              </tr>
            </thead>
            <tbody>
              @for (entry of group.macros; track entry.macro) {
                <tr>
                  <td class="text-primary">
                    <b>{{ entry.macro }}</b>
                  </td>
                  <td>{{ entry.description }}</td>
                </tr>
              }
            </tbody>
          </table>
          @if (!$last) {
            <hr />
          }
        }
      </ng-template>
      <ng-template #footer>
        <button type="button" class="btn btn-default" (click)="modal.close()">{{ 'Close' | transloco }}</button>
      </ng-template>
    </vtx-modal>
  `,
})
export class DefaultMacrosModalComponent {
  readonly defaultMacros = input.required<readonly DefaultMacroCategory[]>();
  /** Where they are loaded by themselves: an empty list would look as if there were none. */
  readonly source = input<ShownValue<unknown>>();
}
