import { Component, inject, input, output } from '@angular/core';
import { marker } from '../translation/marker';
import { disableService, MassActionItem } from './mass-action';
import { MassActionModalComponent, MassActionTexts } from './mass-action-modal.component';

const texts: MassActionTexts = {
  modalId: 'disableModal',
  color: 'warning',
  question: marker('Do you really want deactivate the selected objects?'),
  progress: marker('Disabling...'),
  button: marker('Disable'),
  outcome: marker('{0} disabled, {1} failed'),
  buttonIcon: 'fa-solid fa-plug-circle-xmark',
  errorIcon: 'fa-solid fa-triangle-exclamation',
};

@Component({
  selector: 'vtx-disable-modal',
  imports: [MassActionModalComponent],
  template: `<vtx-mass-action-modal
    [texts]="texts"
    [items]="items()"
    [message]="disableMessage()"
    [helpMessage]="helpMessage()"
    [send]="send"
    (completed)="completed.emit($event)"
  />`,
})
export class DisableModalComponent {
  readonly items = input<readonly MassActionItem[]>([]);
  readonly disableMessage = input('');
  readonly helpMessage = input('');
  readonly completed = output<boolean>();
  private readonly service = inject(disableService);
  protected readonly texts = texts;
  protected readonly send = (item: MassActionItem) => this.service.disable(item);
}
