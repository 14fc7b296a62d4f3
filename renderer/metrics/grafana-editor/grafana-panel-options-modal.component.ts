import { Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { UnavailableDirective } from '../../shared/actions';
import { SelectOptgroupComponent } from '../../shared/controls';
import { UiBlockerComponent } from '../../shared/loaders/ui-blocker.component';
import { FieldComponent, KeptEntries } from '../../shared/forms';
import { ModalComponent, ModalService } from '../../shared/overlays';
import { marker } from '../../shared/translation/marker';
import { GrafanaChartTypesEnum, GrafanaStackingModesEnum } from '../grafana.records';
import { ChartTypeIconComponent } from './chart-type-icon.component';
import { canStack, panelIn } from './dashboard-content';
import { EditedDashboard, grafanaPanelOptionsModal } from './edited-dashboard';
import type { PanelOptions } from './unsaved-options';

const chartTypes: readonly { type: GrafanaChartTypesEnum; label: string }[] = [
  { type: GrafanaChartTypesEnum.timeseries, label: marker('Time series') },
  { type: GrafanaChartTypesEnum.barchart, label: marker('Bar chart') },
  { type: GrafanaChartTypesEnum.stat, label: marker('Stat') },
  { type: GrafanaChartTypesEnum.gauge, label: marker('Gauge') },
  { type: GrafanaChartTypesEnum.bargauge, label: marker('Bar gauge') },
  { type: GrafanaChartTypesEnum.bargaugeretro, label: marker('Retro LCD') },
];

const stackingModes: readonly { mode: GrafanaStackingModesEnum; label: string }[] = [
  { mode: GrafanaStackingModesEnum.none, label: marker('Off') },
  { mode: GrafanaStackingModesEnum.normal, label: marker('Normal') },
  { mode: GrafanaStackingModesEnum.percent, label: '100%' },
];

/** Title, unit and looks of a panel. The panel behind it shows each choice at once, and keeps it when this is closed. */
@Component({
  selector: 'vtx-grafana-panel-options-modal',
  imports: [
    ChartTypeIconComponent,
    FieldComponent,
    ModalComponent,
    SelectOptgroupComponent,
    TranslocoPipe,
    UiBlockerComponent,
    UnavailableDirective,
  ],
  templateUrl: './grafana-panel-options-modal.component.html',
  styles: `
    .choices {
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-2);
    }
  `,
})
export class GrafanaPanelOptionsModalComponent {
  protected readonly dashboard = inject(EditedDashboard);
  private readonly modals = inject(ModalService);
  protected readonly modalId = grafanaPanelOptionsModal;
  protected readonly chartTypes = chartTypes;
  protected readonly stackingModes = stackingModes;
  protected readonly panel = computed(() => this.dashboard.panel(this.dashboard.panelInOptions()));
  protected readonly entries = new KeptEntries<Partial<PanelOptions>>({
    entered: () => {
      const { title, unit, visualization_type, stacking_mode } = this.panel() ?? {};
      return { title, unit, visualization_type, stacking_mode };
    },
    resume: (options) => this.change(options),
    about: () => [this.dashboard.panelInOptions()],
  });
  protected readonly stacks = computed(() => canStack(this.panel()!.visualization_type));
  protected readonly grafanaUnitsSelect = computed(() =>
    Object.entries(this.dashboard.loaded.value()?.units ?? {}).map(([label, units]) => ({
      label,
      items: Object.entries(units).map(([value, label]) => ({ value, label })),
    })),
  );

  protected change(options: Partial<PanelOptions>): void {
    const content = this.dashboard.loaded.value();
    const stored = content && panelIn(content, this.dashboard.panelInOptions());
    if (stored) this.dashboard.unsaved.change(stored, options);
  }

  /** Only time series and bar charts can be stacked: whoever comes back to one of them chooses anew. */
  protected chooseType(visualization_type: GrafanaChartTypesEnum): void {
    this.change({ visualization_type, ...(canStack(visualization_type) ? {} : { stacking_mode: null }) });
  }

  protected save(): void {
    this.entries.save({ request: this.dashboard.savePanelOptions(this.dashboard.panelInOptions()), toast: null });
  }

  protected close(): void {
    this.modals.close(this.modalId);
  }
}
