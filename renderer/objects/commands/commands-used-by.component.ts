import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { usingKinds } from '../../monitoring/used-by/using-kinds';
import { UsedByPageComponent } from '../../shared/used-by';
import { CommandsService } from './commands.service';

@Component({
  selector: 'vtx-commands-used-by',
  imports: [UsedByPageComponent],
  template: `
    <vtx-used-by-page
      one="Command"
      many="Commands"
      unused="This command is not used by any object"
      icon="fa-solid fa-terminal"
      listUrl="/commands/index"
      [sections]="sections"
      [usedBy]="load"
    />
  `,
})
export class CommandsUsedByComponent {
  readonly id = input.required<string>();
  private readonly commands = inject(CommandsService);
  protected readonly sections = usingKinds('contacts', 'hosttemplates', 'servicetemplates', 'hosts', 'services');
  protected readonly load = () =>
    this.commands
      .usedBy(this.id())
      .pipe(map(({ command, objects, total }) => ({ name: command.name, objects, total })));
}
