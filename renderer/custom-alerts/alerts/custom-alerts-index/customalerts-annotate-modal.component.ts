import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { UnavailableDirective } from '../../../shared/actions';
import { Loaded } from '../../../shared/loaders';
import { marker } from '../../../shared/translation/marker';
import type { CustomalertRow } from '../custom-alerts.records';
import { CustomAlertsService } from '../custom-alerts.service';
import { AlertCommentModalComponent, AlertCommentTexts } from './alert-comment-modal.component';
import { alertItem } from './alert-item';

/** Says to alerts what is known about them; the comment can acknowledge their services along with it. */
@Component({
  selector: 'vtx-customalerts-annotate-modal',
  imports: [AlertCommentModalComponent, TranslocoPipe, UnavailableDirective],
  template: `
    <vtx-alert-comment-modal
      #modal
      [texts]="texts"
      [items]="alerts()"
      [send]="send"
      [(option)]="acknowledges"
      (opened)="checkHosts()"
      (closed)="acknowledges.set(true)"
      (completed)="completed.emit($event)"
    >
      @if (hosts.value(); as answer) {
        @if (answer.all_hosts.length === 0) {
          <p class="text-muted">{{ 'There is no host to acknowledge.' | transloco }}</p>
        }
      } @else if (!hosts.failed()) {
        <p class="text-muted" role="status">
          <i class="fa-solid fa-spinner fa-spin" aria-hidden="true"></i>
          {{ 'Looking up the state of the hosts …' | transloco }}
        </p>
      }
      <label class="form-check">
        <input
          #box
          type="checkbox"
          class="form-check-input"
          [checked]="acknowledges()"
          [vtxUnavailable]="modal.entries.saving()"
          (change)="acknowledges.set(box.checked)"
        />
        {{ 'Set annotation comment as service acknowledgement' | transloco }}
      </label>
      <p class="alert alert-info">
        <strong>{{ 'Information' | transloco }}</strong><br />
        {{ information | transloco }}
      </p>
    </vtx-alert-comment-modal>
  `,
  styles: `
    .form-check {
      margin-block: var(--vtx-space-3);
    }
  `,
})
export class CustomalertsAnnotateModalComponent {
  readonly items = input.required<readonly CustomalertRow[]>();
  readonly completed = output<boolean>();
  private readonly service = inject(CustomAlertsService);
  protected readonly alerts = computed(() => this.items().map(alertItem));
  protected readonly acknowledges = signal(true);
  protected readonly hosts = new Loaded({
    load: () =>
      this.service.checkHoststatusForAcknowledgements({ hostIds: this.items().map(({ service }) => service.host.id) }),
  });
  protected readonly information = marker(
    'If you comment on the service, all future custom alerts from this service are provided with this comment when they are created and are set to the status "In Progress".',
  );
  protected readonly texts: AlertCommentTexts = {
    modalId: 'customalertsAnnotateModal',
    heading: marker('Annotation'),
    icon: 'fa-solid fa-comment',
    question: marker('Do you want annotate the selected objects?'),
    progress: marker('Annotating...'),
    button: marker('Annotate'),
    outcome: marker('{0} annotated, {1} failed'),
  };
  protected readonly send = (id: number, comment: string, acknowledges: boolean) =>
    this.service.annotate(id, comment, acknowledges);

  protected checkHosts(): void {
    this.hosts.clear();
    this.hosts.poll();
  }
}
