import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PointingDirective } from '../../shared/overlays';
import { LocalNumberPipe } from '../../shared/pipes';
import { valuesOf } from '../../shared/records';
import type { EvcSummaryCell } from '../eventcorrelations.records';
import { EvcServicestatusToasterComponent } from '../status-toast/evc-servicestatus-toaster.component';
import { EvcServicestatusToasterService } from '../status-toast/evc-servicestatus-toaster.service';
import { shownCell } from './summary-cells';

/** A correlation as a table: real services on the left, what is made of them to their right. For pages and dashboards. */
@Component({
  selector: 'vtx-evc-table',
  imports: [EvcServicestatusToasterComponent, LocalNumberPipe, PointingDirective, TranslocoPipe],
  providers: [EvcServicestatusToasterService],
  templateUrl: './evc-table.component.html',
  styleUrl: './evc-table.component.scss',
  // It scrolls, and holds nothing that could take the focus
  host: { tabindex: '0' },
})
export class EvcTableComponent {
  readonly evcSummaryTree = input<readonly (readonly EvcSummaryCell[])[]>([]);
  readonly stateForDowntimedService = input(3);
  readonly stateForDisabledService = input(3);
  protected readonly toaster = inject(EvcServicestatusToasterService);
  protected readonly rows = computed(() => {
    const settings = {
      stateForDowntimedService: this.stateForDowntimedService(),
      stateForDisabledService: this.stateForDisabledService(),
    };
    return valuesOf(this.evcSummaryTree()).map((row) =>
      valuesOf(row).map((cell, index) => shownCell(cell, index === 0, settings)),
    );
  });
}
