import { Component, computed, inject, input, output } from '@angular/core';
import { tap } from 'rxjs';
import { deleteBy, deleteService, MassActionItem } from '../mass-actions';
import { MassActionModalComponent, MassActionTexts } from '../mass-actions/mass-action-modal.component';
import { ModalService } from '../overlays';
import { NotyService } from '../toasts';
import { marker } from '../translation/marker';
import type { Bookmark } from './bookmarks.records';

const texts: MassActionTexts = {
  modalId: 'deleteBookmarkModal',
  color: 'danger',
  question: marker('Do you really want to delete this filter?'),
  progress: marker('Deleting...'),
  button: marker('Delete'),
  outcome: marker('{0} deleted, {1} failed'),
  buttonIcon: 'fa-solid fa-trash',
  errorIcon: 'fa-solid fa-triangle-exclamation',
};

@Component({
  selector: 'vtx-delete-bookmark-modal',
  imports: [MassActionModalComponent],
  template: `<vtx-mass-action-modal
    [texts]="texts"
    [items]="entries()"
    [message]="deleteMessage()"
    [helpMessage]="helpMessage()"
    [send]="send"
    (completed)="onCompleted($event)"
  />`,
})
export class DeleteBookmarkModalComponent {
  readonly items = input<readonly Bookmark[]>([]);
  readonly deleteMessage = input('');
  readonly helpMessage = input('');
  readonly completed = output<boolean>();
  /** The id of one that is gone, before the others have been answered. */
  readonly deleted = output<number>();
  protected readonly texts = texts;
  protected readonly entries = computed(() => this.items().map(({ id, name }) => ({ id, displayName: name })));
  private readonly service = inject(deleteService);
  private readonly modals = inject(ModalService);
  private readonly noty = inject(NotyService);
  protected readonly send = (item: MassActionItem) =>
    deleteBy(this.service, item).pipe(tap(() => this.deleted.emit(Number(item.id))));

  protected onCompleted(success: boolean): void {
    if (!success) {
      this.modals.close(texts.modalId);
      this.noty.genericError();
    }
    this.completed.emit(success);
  }
}
