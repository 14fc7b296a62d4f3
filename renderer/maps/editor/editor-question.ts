import { Component, inject, Injectable, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ModalComponent, ModalService } from '../../shared/overlays';

const modalId = 'mapQuestionModal';

export interface Question {
  text: string;
  /** What it is about. */
  name: string;
  help?: string;
  run: () => void;
}

/** Asks before something is gone for good. */
@Injectable()
export class EditorQuestion {
  private readonly modals = inject(ModalService);
  readonly asked = signal<Question | undefined>(undefined);

  ask(question: Question): void {
    this.asked.set(question);
    this.modals.open(modalId);
  }

  answer(isYes: boolean): void {
    const question = this.asked();
    this.modals.close(modalId);
    if (isYes) question?.run();
  }
}

@Component({
  selector: 'vtx-editor-question',
  imports: [ModalComponent, TranslocoPipe],
  template: `
    <vtx-modal
      color="danger"
      icon="fa-solid fa-triangle-exclamation"
      size="md"
      [modalId]="modalId"
      [heading]="'Attention!' | transloco"
    >
      <ng-template #body>
        @if (question.asked(); as asked) {
          <p class="mb-1">{{ asked.text | transloco }}</p>
          <p class="mb-1">
            <strong>{{ asked.name }}</strong>
          </p>
          @if (asked.help) {
            <p class="text-muted mb-0">{{ asked.help | transloco }}</p>
          }
        }
      </ng-template>
      <ng-template #footer>
        <button type="button" class="btn btn-default" (click)="question.answer(false)">
          {{ 'Cancel' | transloco }}
        </button>
        <button type="button" class="btn btn-danger" (click)="question.answer(true)">
          <i class="fa-solid fa-trash" aria-hidden="true"></i> {{ 'Delete' | transloco }}
        </button>
      </ng-template>
    </vtx-modal>
  `,
})
export class EditorQuestionComponent {
  protected readonly modalId = modalId;
  protected readonly question = inject(EditorQuestion);
}
