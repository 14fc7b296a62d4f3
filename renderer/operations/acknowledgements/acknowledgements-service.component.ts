import { Component, computed, inject, input } from '@angular/core';
import { AcknowledgementsService } from '../../monitoring/acknowledgements/acknowledgements.service';
import { serviceKind } from '../../monitoring/states';
import { listProviders } from '../../shared/lists';
import { acknowledgementHistory, AcknowledgementHistoryComponent } from './acknowledgement-history.component';

@Component({
  selector: 'vtx-acknowledgements-service',
  imports: [AcknowledgementHistoryComponent],
  providers: [listProviders],
  template: `<vtx-acknowledgement-history [history]="history" [objectId]="serviceId()" />`,
})
export class AcknowledgementsServiceComponent {
  readonly id = input.required<string>();
  protected readonly serviceId = computed(() => Number(this.id()));
  private readonly acknowledgements = inject(AcknowledgementsService);
  protected readonly history = acknowledgementHistory(serviceKind, (parameters) =>
    this.acknowledgements.getAcknowledgementsService(this.serviceId(), parameters),
  );
}
