import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ModalComponent, ModalService } from '../../../shared/overlays';
import { exampleQueries } from './example-queries';

const modalId = 'promQLHelpModal';

@Component({
  selector: 'vtx-prometheus-help',
  imports: [ModalComponent, TranslocoPipe],
  template: `
    <button type="button" class="btn btn-default" (click)="showModal()">
      <i class="fa-solid fa-circle-info" aria-hidden="true"></i> {{ 'PromQL help' | transloco }}
    </button>
    <vtx-modal
      #help
      icon="fa-solid fa-circle-info"
      [modalId]="modalId"
      [heading]="'PromQL help and example queries' | transloco"
    >
      <ng-template #body>
        @for (group of groups(); track group.name) {
          <h3><i [class]="group.icon" aria-hidden="true"></i> {{ group.name }}</h3>
          <dl>
            @for (example of group.examples; track example.heading) {
              <dt>{{ example.heading | transloco }}</dt>
              <dd>
                <code>{{ example.query }}</code>
              </dd>
            }
          </dl>
        }
      </ng-template>
      <ng-template #footer>
        <button type="button" class="btn btn-default" (click)="help.close()">{{ 'Close' | transloco }}</button>
      </ng-template>
    </vtx-modal>
  `,
  styles: `
    h3 {
      font-size: var(--vtx-text-lg);
    }

    dt {
      font-weight: 500;
    }

    dd {
      margin-block-end: var(--vtx-space-3);
      overflow-wrap: anywhere;
    }
  `,
})
export class PrometheusHelpComponent {
  /** Of the host whose queries are written. */
  readonly uuid = input('');
  protected readonly modalId = modalId;
  protected readonly groups = computed(() => exampleQueries(this.uuid()));
  private readonly modals = inject(ModalService);

  showModal(): void {
    this.modals.open(modalId);
  }
}
