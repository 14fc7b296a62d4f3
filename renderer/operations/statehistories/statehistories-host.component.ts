import { Component, computed, inject, input } from '@angular/core';
import { CheckHistoryComponent } from '../../monitoring/check-history/check-history.component';
import { hostKind } from '../../monitoring/states';
import { listProviders } from '../../shared/lists';
import { stateHistory } from './state-history';
import { StatehistoryService } from './statehistories.service';

@Component({
  selector: 'vtx-statehistories-host',
  imports: [CheckHistoryComponent],
  providers: [listProviders],
  template: `<vtx-check-history [history]="history" [objectId]="hostId()" />`,
})
export class StatehistoriesHostComponent {
  readonly id = input.required<string>();
  protected readonly hostId = computed(() => Number(this.id()));
  private readonly statehistories = inject(StatehistoryService);
  protected readonly history = stateHistory(hostKind, (parameters) =>
    this.statehistories.getStatehistoryHost(this.hostId(), parameters),
  );
}
