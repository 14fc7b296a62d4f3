import { Component, computed, inject, input } from '@angular/core';
import { CheckHistoryComponent } from '../../monitoring/check-history/check-history.component';
import { serviceKind } from '../../monitoring/states';
import { listProviders } from '../../shared/lists';
import { stateHistory } from './state-history';
import { StatehistoryService } from './statehistories.service';

@Component({
  selector: 'vtx-statehistories-service',
  imports: [CheckHistoryComponent],
  providers: [listProviders],
  template: `<vtx-check-history [history]="history" [objectId]="serviceId()" />`,
})
export class StatehistoriesServiceComponent {
  readonly id = input.required<string>();
  protected readonly serviceId = computed(() => Number(this.id()));
  private readonly statehistories = inject(StatehistoryService);
  protected readonly history = stateHistory(serviceKind, (parameters) =>
    this.statehistories.getStatehistoryService(this.serviceId(), parameters),
  );
}
