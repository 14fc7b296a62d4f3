import { Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import type { Observable } from 'rxjs';
import { UnavailableDirective } from '../actions';
import { ModalColor, ModalComponent, ModalService } from '../overlays';
import { Translator } from '../translation/translator.service';
import { ItemRun } from './item-run';
import type { MassActionItem } from './mass-action';
import { refusalOf, refusalText } from './refusal-text';
import { RunProgressComponent } from './run-progress.component';
import { usedByLinks } from './used-by-links';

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
  imports: [ModalComponent, RouterLink, RunProgressComponent, TranslocoPipe, UnavailableDirective],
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
  private readonly modals = inject(ModalService);

  private readonly translator = inject(Translator);

  /** After a partial failure only what is left to do is listed: among hundreds nobody would find it. */
  protected readonly shownItems = computed(() => {
    const [failures, done] = [this.run.failures(), this.run.done()];
    return this.items()
      .filter(({ id }) => !done.has(id))
      .map((item) => {
        if (!failures.has(item.id)) return { ...item, message: '', links: [] };
        const failure = failures.get(item.id);
        const reason = refusalText(failure);
        const message = 'said' in reason ? reason.said : this.translator.translate(reason.ours);
        return { ...item, message, links: usedByLinks(item, refusalOf(failure) ?? {}) };
      });
  });

  protected start(): void {
    this.run.start({
      items: this.items(),
      id: (item) => item.id,
      send: this.send(),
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
