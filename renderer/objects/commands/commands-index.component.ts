import { Component, inject } from '@angular/core';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import { CommandListParams } from './commands.rules';
import { commandTypes } from './command-types';
import { CommandsService } from './commands.service';

/** Ticked types go out in the order of their boxes. */
const inOrder = (ticked: unknown): number[] =>
  commandTypes.map(({ key }) => Number(key)).filter((key) => Array.isArray(ticked) && ticked.includes(key));

const typeKey = 'filter[Commands.command_type][]';

@Component({
  selector: 'vtx-commands-index',
  imports: [ListPageComponent, RowTemplateDirective],
  providers: [listProviders, provideDelete(CommandsService)],
  template: `
    <vtx-list-page
      section="Commands"
      sectionUrl="/commands/index"
      heading="Commands"
      subheading="overview"
      icon="fa-solid fa-terminal"
      [list]="list"
      [columns]="columns"
      [rowActions]="['edit', 'changelog', 'usedBy', 'copy', 'delete']"
      [massActions]="['copy', 'delete']"
    >
      <ng-template [vtxRow]="list" let-row>
        <div role="cell" [title]="row.Command.name">{{ row.Command.name }}</div>
        <div role="cell">{{ row.Command.type }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class CommandsIndexComponent {
  private readonly commands = inject(CommandsService);
  protected readonly list = new ListState({
    controller: 'commands',
    parameters: CommandListParams,
    load: (parameters) => this.commands.getIndex({ ...parameters, [typeKey]: inOrder(parameters[typeKey]) }),
    rows: ({ all_commands }) => all_commands,
    item: ({ Command }) => ({ id: Command.id, displayName: Command.name }),
    givenIds: 'filter[Commands.id][]',
  });
  protected readonly columns: Column[] = [
    {
      heading: marker('Command name'),
      sort: 'Commands.name',
      filter: { kind: 'text', placeholder: marker('Filter by command name') },
      width: 16,
      grow: 2,
    },
    {
      heading: marker('Command type'),
      sort: 'Commands.command_type',
      filter: {
        kind: 'flags',
        label: marker('Command types'),
        flags: commandTypes.map(({ key, value }) => ({ key: typeKey, member: key, label: value })),
      },
      width: 12,
      grow: 1,
    },
  ];
}
