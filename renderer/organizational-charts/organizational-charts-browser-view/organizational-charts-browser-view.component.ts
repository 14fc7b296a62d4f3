import { Component, computed, inject, input, numberAttribute, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { whenChanged } from '../../shared/platform/when-changed';
import { containerIcon } from '../../shared/containers';
import { SelectComponent } from '../../shared/controls';
import { QueryHandlerCheckerComponent } from '../../monitoring/query-handler-checker.component';
import { BackButtonDirective, TitleService } from '../../shared/history';
import { Loaded, LoadedNoticeComponent } from '../../shared/loaders';
import { PageTabsComponent } from '../../shared/pages/page-tabs.component';
import { PageComponent } from '../../shared/pages/page.component';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';
import { OrganizationalChartsService } from '../organizationalcharts.service';
import { OrganizationalChartsViewerComponent } from '../viewer/organizational-charts-viewer';

const tabs = [
  { key: 'containers', label: marker('Container overview'), permission: 'browsers.index' },
  { key: 'charts', label: marker('Organizational charts'), permission: 'organizationalcharts.view' },
] as const;

/** The charts that one container is part of, beside the container browser. */
@Component({
  selector: 'vtx-organizational-charts-browser-view',
  imports: [
    BackButtonDirective,
    LoadedNoticeComponent,
    OrganizationalChartsViewerComponent,
    PageComponent,
    PageTabsComponent,
    QueryHandlerCheckerComponent,
    SelectComponent,
    TranslocoPipe,
  ],
  templateUrl: './organizational-charts-browser-view.component.html',
  styleUrl: './organizational-charts-browser-view.component.scss',
})
export class OrganizationalChartsBrowserViewComponent {
  /** From the address. */
  readonly containerId = input(0, { transform: (text: string | undefined) => numberAttribute(text, 0) });
  private readonly service = inject(OrganizationalChartsService);
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);
  private readonly title = inject(TitleService);
  private readonly translator = inject(Translator);
  protected readonly organizationalchartId = signal(0);
  protected readonly charts = new Loaded({
    load: () => this.service.getOrganizationalChartsByContainerId(this.containerId()),
    taken: (charts) => {
      // The chart that is shown stays when it covers the new container, too
      if (!charts.some(({ key }) => key === this.organizationalchartId())) this.choose(charts[0]?.key ?? 0);
    },
  });
  protected readonly chart = new Loaded({
    live: true,
    load: () => this.service.getOrganizationalChartById(this.organizationalchartId()),
    taken: ({ organizationalChart: { name } }) =>
      this.title.setTitle(`${name} | ${this.translator.translate('Organizational charts')}`),
  });
  /** Containers of the same name are told apart by where they lie. */
  protected readonly paths = computed(
    () =>
      new Map(
        this.chart
          .value()
          ?.organizationalChart.organizational_chart_nodes.map(({ container_id, container }) => [
            container_id,
            container?.path,
          ]),
      ),
  );
  protected readonly mayEdit = computed(
    () => this.chart.value()?.allowEdit === true && this.permissions.may('organizationalcharts.edit'),
  );
  protected readonly tabs = computed(() => tabs.filter(({ permission }) => this.permissions.may(permission)));
  protected readonly iconOf = containerIcon;

  constructor() {
    whenChanged(this.containerId, (id) => {
      this.charts.clear();
      if (id) this.charts.load();
    });
  }

  protected choose(id: number): void {
    if (id === this.organizationalchartId()) return;
    this.organizationalchartId.set(id);
    this.chart.clear();
    if (id) this.chart.load();
  }

  protected openTab(tab: string): void {
    if (tab !== 'containers') return;
    void this.router.navigate(['/browsers/index'], { queryParams: { containerId: this.containerId() } });
  }
}
