import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { marker } from '../../shared/translation/marker';
import { hostKind, HoststatusSimpleIconComponent } from '../states';
import type { ObjectView } from './object-view';

/** The parents of a host, or the host of a service, with their states. */
@Component({
  selector: 'vtx-related-hosts',
  imports: [HoststatusSimpleIconComponent, LabelLinkComponent, TranslocoPipe],
  template: `
    <h5>{{ texts().heading | transloco }}</h5>
    <table class="table table-sm">
      <thead>
        <tr>
          <th>{{ texts().state | transloco }}</th>
          <th>{{ texts().name | transloco }}</th>
          <th>{{ 'Last state change' | transloco }}</th>
        </tr>
      </thead>
      <tbody>
        @for (host of view().relatedHosts; track host.id) {
          <tr>
            <td>
              <vtx-hoststatus-simple-icon [hoststatus]="host.currentState" [hardstate]="host.isHardstate" />
            </td>
            <td>
              <vtx-label-link route="/hosts/browser" permissions="hosts.browser" [objectId]="host.id">{{
                host.name
              }}</vtx-label-link>
            </td>
            <td>
              <time class="vtx-time">{{ host.lastStateChange }}</time>
            </td>
          </tr>
        }
      </tbody>
    </table>
  `,
  styleUrls: ['./facts.scss', './related-hosts.component.scss'],
})
export class RelatedHostsComponent {
  readonly view = input.required<ObjectView>();
  protected readonly texts = computed(() => relatedHostsTexts(this.view()));
}

export const relatedHostsTexts = ({ kind }: ObjectView): { heading: string; state: string; name: string } =>
  kind === hostKind
    ? { heading: marker('Parent host overview'), state: marker('Parent host state'), name: marker('Parent host name') }
    : { heading: marker('Host state overview'), state: marker('Host state'), name: marker('Host name') };
