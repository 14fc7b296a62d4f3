import { Component, computed, inject, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { Observable } from 'rxjs';
import { UnavailableDirective } from '../actions';
import { ModalColor, ModalComponent, ModalService } from '../overlays';
import { isUnanswered } from '../requests';
import { ItemRun } from './item-run';
import type { MassActionItem } from './mass-action';
import { RunItemsComponent } from './run-items.component';
import { RunProgressComponent } from './run-progress.component';

export interface MassActionTexts {
  modalId: string;
  color: ModalColor;
  question: string;
  progress: string;
  button: string;
  /** What has come of a run that failed in part: "{0}" succeeded, "{1}" failed. */
  outcome: string;
  buttonIcon: string;
  errorIcon: string;
}

/** The body of the delete, enable and disable modals: what is asked, the objects, the progress and the refusals. */
@Component({
  selector: 'vtx-mass-action-modal',
  imports: [ModalComponent, RunItemsComponent, RunProgressComponent, TranslocoPipe, UnavailableDirective],
  templateUrl: './mass-action-modal.component.html',
  styleUrl: './mass-action-modal.component.scss',
})
export class MassActionModalComponent {
  readonly texts = input.required<MassActionTexts>();
  readonly items = input<readonly MassActionItem[]>([]);
  /** A question of the screen's own, translated by it. */
  readonly message = input('');
  readonly helpMessage = input('');
  readonly send = input.required<(item: MassActionItem) => Observable<unknown>>();
  readonly completed = output<boolean>();
  protected readonly run = new ItemRun<MassActionItem>();
  protected readonly unsure = computed(() => [...this.run.failures().values()].filter(isUnanswered).length);
  private readonly modals = inject(ModalService);

  protected start(): void {
    this.run.start({
      items: this.items(),
      id: (item) => item.id,
      send: this.send(),
      name: ({ displayName }) => displayName,
      completed: (success) => this.completed.emit(success),
      settled: (success) => {
        if (success) this.close();
      },
    });
  }

  protected close(): void {
    this.modals.close(this.texts().modalId);
  }
}
