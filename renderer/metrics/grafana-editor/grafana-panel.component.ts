import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import type { GrafanaPanel } from '../grafana.records';
import { ChartTypeIconComponent } from './chart-type-icon.component';
import { unitLabel } from './dashboard-content';
import { EditedDashboard } from './edited-dashboard';

@Component({
  selector: 'vtx-grafana-panel',
  imports: [ChartTypeIconComponent, LabelLinkComponent, TranslocoPipe],
  templateUrl: './grafana-panel.component.html',
  styleUrl: './grafana-panel.component.scss',
})
export class GrafanaPanelComponent {
  /** As it is stored. */
  readonly panel = input.required<GrafanaPanel>();
  protected readonly dashboard = inject(EditedDashboard);
  protected readonly shown = computed(() => this.dashboard.unsaved.applyTo(this.panel()));
  protected readonly humanUnit = computed(() =>
    unitLabel(this.dashboard.loaded.value()?.units ?? {}, this.shown().unit),
  );
}
