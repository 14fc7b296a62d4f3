import { NgTemplateOutlet } from '@angular/common';
import { afterRenderEffect, Component, contentChild, inject, input, TemplateRef, untracked } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { ObjectState, ObjectSummaryComponent, ShownObject } from '../../monitoring/object-page';
import { objectRoute } from '../../monitoring/states';
import { ModalComponent, ModalService } from '../../shared/overlays';

/** A new record for each click, also for one on the same object. */
export interface DetailsRequest {
  id: number;
}

/** One object in a modal; its template says what stands below the state. Commands open above it. */
@Component({
  selector: 'vtx-details-modal',
  imports: [ModalComponent, NgTemplateOutlet, ObjectSummaryComponent, RouterLink, TranslocoPipe],
  template: `
    <vtx-modal size="xl" [modalId]="modalId()" [icon]="object().source.kind.icon" [heading]="heading() | transloco">
      <ng-template #body>
        <vtx-object-summary [object]="object()" />
        @if (object().view() && more(); as more) {
          <div class="mt-4"><ng-container [ngTemplateOutlet]="more" /></div>
        }
      </ng-template>
      <ng-template #footer>
        <button type="button" class="btn btn-default" (click)="modals.close(modalId())">
          {{ 'Close' | transloco }}
        </button>
        @if (object().view(); as view) {
          <a class="btn btn-primary" [routerLink]="objectRoute(view.kind, 'browser', view.id)">
            {{ 'All details' | transloco }}
          </a>
        }
      </ng-template>
    </vtx-modal>
  `,
})
export class DetailsModalComponent {
  readonly request = input.required<DetailsRequest>();
  readonly object = input.required<ShownObject & Pick<ObjectState, 'open'>>();
  readonly modalId = input.required<string>();
  readonly heading = input.required<string>();
  protected readonly more = contentChild<TemplateRef<unknown>>('more');
  protected readonly modals = inject(ModalService);
  protected readonly objectRoute = objectRoute;

  constructor() {
    // The modal inside has to be there to be opened
    afterRenderEffect(() => {
      const { id } = this.request();
      untracked(() => {
        this.object().open(id);
        this.modals.open(this.modalId());
      });
    });
  }
}
