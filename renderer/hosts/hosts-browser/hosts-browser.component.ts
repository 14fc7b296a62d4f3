import { Component, computed, inject, input, OnInit } from '@angular/core';
import { HostsBrowserServicesListComponent } from '../../services/services-of-host/services-of-host-panel';
import {
  informationTab,
  ObjectPageComponent,
  objectPageProviders,
  ObjectPageState,
  statusTab,
  timelineTab,
} from '../../monitoring/object-page';
import { hostKind } from '../../monitoring/states';
import { marker } from '../../shared/translation/marker';
import {
  HostsBrowserMenuComponent,
  HostBrowserMenuOptions,
} from '../../monitoring/object-page/hosts-browser-menu/hosts-browser-menu.component';
import { grafanaTab } from '../../metrics/grafana-tab/grafana-tab';
import { HostBrowserTabs } from '../hosts.records';
import { HostsService } from '../hosts.service';
import { dependencyTreeTab } from '../dependency-tree/dependency-tree-tab';
import { hostActions } from './host-actions';
import { HostBrowserRecord, hostView } from './host-view';

/** Everything about one host, and what can be done with it. */
@Component({
  selector: 'vtx-hosts-browser',
  imports: [HostsBrowserMenuComponent, HostsBrowserServicesListComponent, ObjectPageComponent],
  providers: [objectPageProviders],
  template: `
    <vtx-object-page [page]="page">
      @if (hostBrowserConfig(); as config) {
        <vtx-hosts-browser-menu
          objectHeader
          [config]="config"
          [lastUpdated]="page.lastUpdated()"
          (toggleRescheduling)="page.runByName('resetChecktime')"
        />
      }
      @if (page.view(); as view) {
        <vtx-hosts-browser-services-list
          [hostId]="view.id"
          [hoststatus]="view.status"
          [lastUpdated]="page.lastUpdated()"
        />
      }
    </vtx-object-page>
  `,
})
export class HostsBrowserComponent implements OnInit {
  readonly idOrUuid = input.required<string>();
  private readonly hosts = inject(HostsService);
  protected readonly page = new ObjectPageState<HostBrowserRecord>({
    kind: hostKind,
    findByUuid: (uuid) => this.hosts.getHostByUuid(uuid),
    load: (id, quietly) => this.hosts.getHostBrowser(id, quietly),
    view: hostView,
    actions: hostActions,
    title: marker('Host Browser'),
    tabs: [
      statusTab(hostActions),
      informationTab({
        key: HostBrowserTabs.DeviceInformation,
        label: marker('Device information'),
        icon: 'fa-solid fa-desktop',
      }),
      timelineTab(hostKind),
      dependencyTreeTab,
      grafanaTab(),
    ],
  });
  /** A new record for each load, which makes the header load, too. An address with a UUID has to find the id first. */
  protected readonly hostBrowserConfig = computed((): HostBrowserMenuOptions | undefined => {
    this.page.loads();
    const hostId = this.page.id();
    return hostId ? { hostId, showReschedulingButton: true, showBackButton: false } : undefined;
  });

  ngOnInit(): void {
    this.page.open(this.idOrUuid());
  }
}
