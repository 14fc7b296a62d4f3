import { Component, effect, inject, input, signal, WritableSignal } from '@angular/core';
import type { GrafanaTime } from '../grafana.records';
import { GrafanaTimepickerComponent } from '../grafana-timepicker/grafana-timepicker.component';
import { IframeComponent } from '../../shared/elements';
import { NewestRequest } from '../../shared/requests';
import { AuthService } from '../../shared/session/auth.service';
import { HostsService } from '../../hosts/hosts.service';
import { serverAddress } from '../../shared/session/server-address';

@Component({
  selector: 'vtx-grafana-tab',
  imports: [GrafanaTimepickerComponent, IframeComponent],
  template: `
    <vtx-grafana-timepicker
      class="d-block text-end mb-2"
      [selectedTimerangeInput]="time()().timerange"
      [selectedAutoRefreshInput]="time()().autorefresh"
      (change)="time().set($event)"
    />
    @if (url(); as url) {
      <vtx-iframe height="75vh" [url]="url" />
    }
  `,
})
export class GrafanaTabComponent {
  readonly hostId = input.required<number>();
  readonly time = input.required<WritableSignal<GrafanaTime>>();
  protected readonly url = signal('');

  constructor() {
    const hosts = inject(HostsService);
    const auth = inject(AuthService);
    const request = new NewestRequest();
    effect(() => {
      request.load(hosts.loadGrafanaIframeUrl(this.hostId(), this.time()()), {
        next: ({ iframeUrl }) => this.url.set(serverAddress(iframeUrl, auth.serverURL)),
        error: () => this.url.set(''),
      });
    });
  }
}
