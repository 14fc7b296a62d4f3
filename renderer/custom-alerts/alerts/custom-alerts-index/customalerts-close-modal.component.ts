import { Component, computed, inject, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { marker } from '../../../shared/translation/marker';
import type { CustomalertRow } from '../custom-alerts.records';
import { CustomAlertsService } from '../custom-alerts.service';
import { AlertCommentModalComponent, AlertCommentTexts } from './alert-comment-modal.component';
import { alertItem } from './alert-item';

/** Closes alerts that nothing has to be done about any more. */
@Component({
  selector: 'vtx-customalerts-close-modal',
  imports: [AlertCommentModalComponent, TranslocoPipe],
  template: `
    <vtx-alert-comment-modal [texts]="texts" [items]="alerts()" [send]="send" (completed)="completed.emit($event)">
      <p beforeQuestion class="alert alert-info">
        <strong>{{ 'Information' | transloco }}</strong><br />
        {{ information | transloco: { '0': 'New // an alert' | transloco, '1': 'In progress' | transloco } }}
      </p>
    </vtx-alert-comment-modal>
  `,
})
export class CustomalertsCloseModalComponent {
  readonly items = input.required<readonly CustomalertRow[]>();
  readonly completed = output<boolean>();
  private readonly service = inject(CustomAlertsService);
  protected readonly alerts = computed(() => this.items().map(alertItem));
  protected readonly information = marker(
    'Only custom notifications with a status of "{0}" or "{1}" can be closed. Custom notifications with a different status are automatically removed from the selection.',
  );
  protected readonly texts: AlertCommentTexts = {
    modalId: 'customalertsCloseModal',
    heading: marker('Close manually'),
    icon: 'fa-solid fa-folder-closed',
    question: marker('Do you want close the selected objects?'),
    button: marker('Close manually'),
    outcome: marker('{0} closed, {1} failed'),
  };
  protected readonly send = (id: number, comment: string) => this.service.closeManually(id, comment);
}
