import { Component, computed, inject, input } from '@angular/core';
import { AcknowledgementsService } from '../../monitoring/acknowledgements/acknowledgements.service';
import { hostKind } from '../../monitoring/states';
import { listProviders } from '../../shared/lists';
import { acknowledgementHistory, AcknowledgementHistoryComponent } from './acknowledgement-history.component';

@Component({
  selector: 'vtx-acknowledgements-host',
  imports: [AcknowledgementHistoryComponent],
  providers: [listProviders],
  template: `<vtx-acknowledgement-history [history]="history" [objectId]="hostId()" />`,
})
export class AcknowledgementsHostComponent {
  readonly id = input.required<string>();
  protected readonly hostId = computed(() => Number(this.id()));
  private readonly acknowledgements = inject(AcknowledgementsService);
  protected readonly history = acknowledgementHistory(hostKind, (parameters) =>
    this.acknowledgements.getAcknowledgementsHost(this.hostId(), parameters),
  );
}
