import { Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import { HiddenValues } from './hidden-values';
import type { MacroListAnswer, UserMacroRecord } from './macros.records';
import { MacrosService } from './macros.service';

@Component({
  selector: 'vtx-macros-index',
  imports: [ListPageComponent, RowTemplateDirective, TranslocoPipe],
  providers: [listProviders, provideDelete(MacrosService)],
  template: `
    <vtx-list-page
      heading="User defined macros"
      subheading="overview"
      section="User defined macros"
      sectionUrl="/macros/index"
      icon="fa-solid fa-dollar-sign"
      [list]="list"
      [columns]="columns"
      [rowActions]="['edit', 'delete']"
      [massActions]="['delete']"
    >
      <ng-template [vtxRow]="list" let-row>
        @let hidden = values.has(row.name);
        <div role="cell" class="font-monospace">{{ row.name }}</div>
        <div role="cell" [title]="hidden ? '' : row.value">
          <code>{{ hidden ? '••••••••' : row.value }}</code>
        </div>
        <div role="cell" class="sign">
          <button
            type="button"
            class="btn btn-sm btn-ghost"
            [title]="(hidden ? 'Show value' : 'Hide value') | transloco"
            (click)="values.toggle(row.name)"
          >
            <i [class]="'fa-solid ' + (hidden ? 'fa-eye' : 'fa-eye-slash')" aria-hidden="true"></i>
          </button>
        </div>
        <div role="cell" [title]="row.description">{{ row.description }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class MacrosIndexComponent {
  private readonly macros = inject(MacrosService);
  protected readonly values = new HiddenValues();
  protected readonly list = new ListState<UserMacroRecord, MacroListAnswer>({
    controller: 'macros',
    parameters: () => ({ scroll: true, page: 1, sort: '', direction: '' }),
    load: () => this.macros.getIndex().pipe(map((all_macros) => ({ all_macros }))),
    rows: ({ all_macros }) => all_macros,
    item: ({ id, name }) => ({ id: id!, displayName: name }),
    unpaged: true,
    deleteHelp: marker('Command lines that use a deleted macro will miss it.'),
    afterLoad: ({ all_macros }) => this.values.hideSecrets(all_macros),
  });
  protected readonly columns: Column[] = [
    { heading: marker('Name'), width: 8 },
    { heading: marker('Value'), width: 14, grow: 2 },
    { heading: marker('Show value'), icon: 'fa-solid fa-eye', width: 2.5 },
    { heading: marker('Description'), width: 14, grow: 3 },
  ];
}
