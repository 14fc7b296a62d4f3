import { Component } from '@angular/core';
import { HostsService } from '../hosts/hosts.service';
import { ServicesBrowserChartComponent } from '../services/performance-chart/services-browser-chart.component';
import { ServicesService } from '../services/services.service';
import {
  HostPieChartComponent,
  ServicePieChartComponent,
} from '../monitoring/states/state-pie-chart/state-pie-chart.component';
import { LinkedTimeRange } from '../shared/charts/time-range';
import { PopoverGraphComponent } from '../monitoring/popover-graph/popover-graph.component';
import { PopoverGraphService } from '../monitoring/popover-graph/popover-graph.service';
import { BrowserTimelineComponent } from '../monitoring/timeline/browser-timeline.component';
import { sampleMetrics, samplePerfdata, sampleTimeline } from './chart-samples';

/** Every chart in its states, on data made up here: all threshold orders, no data, one point, a month of minutes. */
@Component({
  selector: 'vtx-gallery-charts',
  imports: [
    BrowserTimelineComponent,
    HostPieChartComponent,
    PopoverGraphComponent,
    ServicePieChartComponent,
    ServicesBrowserChartComponent,
  ],
  providers: [
    { provide: PopoverGraphService, useValue: samplePerfdata },
    { provide: HostsService, useValue: sampleTimeline },
    { provide: ServicesService, useValue: sampleTimeline },
  ],
  template: `
    <p>
      Popover graphs: <vtx-popover-graph id="several" host="host" service="several" />
      <vtx-popover-graph id="single" host="host" service="single" />
      <vtx-popover-graph id="empty" host="host" service="empty" />
    </p>
    <div class="row">
      <div class="col-4"><vtx-host-pie-chart [statusDataPercentage]="[80, 12.5, 7.5]" /></div>
      <div class="col-4"><vtx-service-pie-chart [statusDataPercentage]="[25, 25, 25, 25]" /></div>
      <div class="col-2"><vtx-host-pie-chart [statusDataPercentage]="[50]" /></div>
    </div>
    <vtx-browser-timeline
      type="Service"
      [objectId]="1"
      [timerange$]="link.range$"
      (onTimerangeChange)="link.report($event)"
    />
    <vtx-services-browser-chart
      id="linked"
      hostUuid="host"
      serviceUuid="service"
      [availableDataSources]="metrics"
      [autoRefreshInterval]="60"
      [timerange$]="link.range$"
      (onGraphChange)="link.report($event)"
    />
    <vtx-services-browser-chart id="month" hostUuid="host" serviceUuid="month" [availableDataSources]="metrics" />
    @for (service of ['one', 'empty']; track service) {
      <vtx-services-browser-chart
        hostUuid="host"
        [id]="service"
        [serviceUuid]="service"
        [availableDataSources]="[{ key: 'counter', value: 'counter' }]"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
  `,
})
export class ChartsSection {
  protected readonly metrics = sampleMetrics;
  protected readonly link = new LinkedTimeRange();
}
