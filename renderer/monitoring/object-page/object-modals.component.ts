import { Component, inject, output } from '@angular/core';
import { CommandModalsComponent } from '..';
import { CommandDesk } from './command-desk.service';

/** The modals that the actions about an object open; placed once beside everything that shows it. */
@Component({
  selector: 'vtx-object-modals',
  imports: [CommandModalsComponent],
  template: `<vtx-command-modals
    [commands]="desk.commands"
    (completed)="desk.onMassActionComplete($event); completed.emit($event)"
  />`,
})
export class ObjectModalsComponent {
  readonly completed = output<boolean>();
  protected readonly desk = inject(CommandDesk);
}
