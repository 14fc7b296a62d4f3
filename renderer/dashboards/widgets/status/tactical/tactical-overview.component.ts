import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PermissionsService } from '../../../../shared/permissions/permissions.service';
import { LocalNumberPipe } from '../../../../shared/pipes/local-number.pipe';
import { widgetFaces, WidgetState } from '../../../base-widget';
import { WidgetFilterComponent } from '../../status-filter';
import { careMatrix, MatrixCell, MatrixRow, stateCells } from './tactical-matrix';
import type { TacticalAnswer, TacticalConfig, TacticalOverviewService } from './tactical.service';

/** How many hosts or services are in which state, and what is being done about the problems. */
@Component({
  selector: 'vtx-tactical-overview',
  imports: [LocalNumberPipe, TranslocoPipe, WidgetFilterComponent, widgetFaces],
  templateUrl: './tactical-overview.component.html',
  styleUrl: './tactical-overview.component.scss',
})
export class TacticalOverviewComponent {
  readonly overview = input.required<WidgetState<TacticalAnswer, TacticalConfig>>();
  readonly service = input.required<TacticalOverviewService>();
  readonly widgetId = input.required<string>();
  private readonly permissions = inject(PermissionsService);
  private readonly mayOpen = computed(() => this.permissions.may([this.service().kind.controller, 'index']));

  protected readonly shown = computed(() => {
    const answer = this.overview().content.value();
    const { kind } = this.service();
    const isHost = kind.name === 'host';
    const summary = isHost ? answer?.hoststatusSummary : answer?.servicestatusSummary;
    const shares = isHost ? answer?.hoststatusCountPercentage : answer?.servicestatusCountPercentage;
    if (!summary) return undefined;
    const linked = (cell: MatrixCell) => ({ ...cell, link: this.linkOf(cell) });
    const states = stateCells(kind, summary);
    return {
      digits: Math.max(...states.map(({ count }) => String(count).length)),
      total: summary.total,
      link: this.linkOf({ count: summary.total, filter: {} }),
      states: states.map((cell) => ({ ...linked(cell), share: shares?.[cell.state.value] ?? 0 })),
      rows: careMatrix(kind, summary).map((row) => ({ ...row, cells: row.cells.map(linked) })),
    };
  });

  /** Problems that nobody takes care of stand out by their ground, the others by their ink. */
  protected classOf({ counts }: MatrixRow, { state }: MatrixCell): string {
    return counts === 'not_handled' ? `bg-${state.name}-soft` : state.name;
  }

  /** The counts belong to the settings that came with them, not to what is being edited. */
  private linkOf({ count, filter }: Pick<MatrixCell, 'count' | 'filter'>): string | undefined {
    const config = this.overview().content.value()?.config;
    return count > 0 && config && this.mayOpen() ? this.service().listOf(config, filter) : undefined;
  }
}
