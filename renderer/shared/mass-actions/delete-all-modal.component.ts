import { Component, inject, input, output } from '@angular/core';
import { marker } from '../translation/marker';
import { deleteBy, DeleteService, deleteService, MassActionItem } from './mass-action';
import { MassActionModalComponent, MassActionTexts } from './mass-action-modal.component';

const texts: MassActionTexts = {
  modalId: 'deleteAllModal',
  color: 'danger',
  question: marker('Do you really want delete the selected object?'),
  progress: marker('Deleting...'),
  button: marker('Delete'),
  outcome: marker('{0} deleted, {1} failed'),
  buttonIcon: 'fa-solid fa-trash',
  errorIcon: 'fa-solid fa-triangle-exclamation',
};

@Component({
  selector: 'vtx-delete-all-modal',
  imports: [MassActionModalComponent],
  template: `<vtx-mass-action-modal
    [texts]="texts"
    [items]="items()"
    [message]="deleteMessage()"
    [helpMessage]="helpMessage()"
    [send]="send"
    (completed)="completed.emit($event)"
  />`,
})
export class DeleteAllModalComponent {
  readonly items = input<readonly MassActionItem[]>([]);
  readonly deleteMessage = input('');
  readonly helpMessage = input('');
  /** Deletes in place of the service that the screen provides. */
  readonly overrideDeleteService = input<DeleteService>();
  readonly completed = output<boolean>();
  private readonly service = inject(deleteService, { optional: true });
  protected readonly texts = texts;
  protected readonly send = (item: MassActionItem) => deleteBy((this.overrideDeleteService() ?? this.service)!, item);
}
