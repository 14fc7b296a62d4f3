import { Component, inject, viewChild } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Loaded, LoadedDirective } from '../../shared/loaders';
import { ModalComponent } from '../../shared/overlays';
import { HiddenValues } from '../macros/hidden-values';
import { MacrosService } from '../macros/macros.service';

/** The macros that administrators have defined. A hidden value isn't in the page until it is asked for. */
@Component({
  selector: 'vtx-user-macros-modal',
  imports: [LoadedDirective, ModalComponent, TranslocoPipe],
  template: `
    <button type="button" class="btn btn-default" (click)="show()">{{ '$USERn$ overview' | transloco }}</button>
    <vtx-modal modalId="userDefinedMacros" [heading]="'User defined macros' | transloco">
      <ng-template #body>
        <table class="table" *vtxLoaded="macros; let list">
          <thead>
            <tr>
              <th scope="col">{{ 'Name' | transloco }}</th>
              <th scope="col">{{ 'Value' | transloco }}</th>
              <th scope="col">{{ 'Description' | transloco }}</th>
              <th scope="col" class="text-center">
                <i class="fa-solid fa-eye" role="img" [title]="'Show value' | transloco"></i>
              </th>
            </tr>
          </thead>
          <tbody>
            @for (macro of list; track macro.name) {
              @let hidden = values.has(macro.name);
              <tr>
                <td class="font-monospace">{{ macro.name }}</td>
                <td>
                  <code>{{ hidden ? '••••••••' : macro.value }}</code>
                </td>
                <td>{{ macro.description }}</td>
                <td class="text-center">
                  <button
                    type="button"
                    [class]="'btn btn-sm ' + (hidden ? 'btn-default' : 'btn-danger')"
                    [title]="(hidden ? 'Show value' : 'Hide value') | transloco"
                    (click)="values.toggle(macro.name)"
                  >
                    <i [class]="'fa-solid ' + (hidden ? 'fa-eye' : 'fa-eye-slash')" aria-hidden="true"></i>
                  </button>
                </td>
              </tr>
            }
          </tbody>
        </table>
      </ng-template>
      <ng-template #footer>
        <button type="button" class="btn btn-default" (click)="modal().close()">{{ 'Close' | transloco }}</button>
      </ng-template>
    </vtx-modal>
  `,
})
export class UserMacrosModalComponent {
  private readonly service = inject(MacrosService);
  protected readonly modal = viewChild.required(ModalComponent);
  protected readonly values = new HiddenValues();
  protected readonly macros = new Loaded({
    load: () => this.service.getIndex(),
    taken: (list) => this.values.hideSecrets(list),
  });

  /** Each opening starts from the server's values, with the secrets hidden again. */
  protected show(): void {
    this.macros.clear();
    this.macros.load();
    this.modal().open();
  }
}
