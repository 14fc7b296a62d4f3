import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { CopyField, copyForm, CopyPageComponent, CopyRow } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import { CommandsService } from './commands.service';

interface CommandCopyRow extends CopyRow {
  Source: { id: number; name: string };
}

@Component({
  selector: 'vtx-commands-copy',
  imports: [CopyPageComponent],
  template: `
    <vtx-copy-page
      section="Commands"
      subheading="Copy command/s"
      icon="fa-solid fa-terminal"
      sourceLabel="Source command:"
      fallback="/commands/index"
      model="Command"
      submitLabel="Copy commands"
      [form]="form"
      [fields]="fields"
    />
  `,
})
export class CommandsCopyComponent {
  readonly ids = input.required<string>();
  private readonly commands = inject(CommandsService);
  protected readonly fields: CopyField<CommandCopyRow>[] = [
    { name: 'name', label: marker('Name'), help: marker('Name of the new command'), required: true },
    { name: 'command_line', label: marker('Command line'), required: true, kind: 'textarea' },
    { name: 'description', label: marker('Description'), kind: 'textarea' },
  ];
  protected readonly form = copyForm<CommandCopyRow>({
    ids: this.ids,
    load: (ids) =>
      this.commands.getCommandsCopy(ids).pipe(
        map((commands) =>
          commands.map(({ Command: { id, name, command_line, description } }) => ({
            Source: { id, name },
            Command: { name, command_line, description },
            Error: null,
          })),
        ),
      ),
    save: (rows) => this.commands.saveCommandsCopy(rows),
    fallback: '/commands/index',
  });
}
