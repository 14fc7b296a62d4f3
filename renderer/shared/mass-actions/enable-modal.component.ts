import { Component, inject, input, output } from '@angular/core';
import { marker } from '../translation/marker';
import { enableService, MassActionItem } from './mass-action';
import { MassActionModalComponent, MassActionTexts } from './mass-action-modal.component';

const texts: MassActionTexts = {
  modalId: 'enableModal',
  color: 'primary',
  question: marker('Do you really want activate the selected objects? '),
  progress: marker('Enabling...'),
  button: marker('Enable'),
  outcome: marker('{0} enabled, {1} failed'),
  buttonIcon: 'fa-solid fa-circle-check',
  errorIcon: 'fa-solid fa-xmark',
};

@Component({
  selector: 'vtx-enable-modal',
  imports: [MassActionModalComponent],
  template: `<vtx-mass-action-modal
    [texts]="texts"
    [items]="items()"
    [message]="enableMessage()"
    [helpMessage]="helpMessage()"
    [send]="send"
    (completed)="completed.emit($event)"
  />`,
})
export class EnableModalComponent {
  readonly items = input<readonly MassActionItem[]>([]);
  readonly enableMessage = input('');
  readonly helpMessage = input('');
  readonly completed = output<boolean>();
  private readonly service = inject(enableService);
  protected readonly texts = texts;
  protected readonly send = (item: MassActionItem) => this.service.enable(item);
}
