import { Component, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { ObjectUuidComponent } from '../../shared/clipboard';
import { SelectComponent } from '../../shared/controls';
import { FieldComponent, FormFieldComponent, FormPageComponent, FormState } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import { withoutOwnContainer, withSharing } from '../host-form/host-record';
import type { Option } from '../../shared/records';
import type { SharedHost } from '../hosts.records';
import { HostsService } from '../hosts.service';

/** Which containers besides its own may see a host. */
@Component({
  selector: 'vtx-hosts-sharing',
  imports: [FieldComponent, FormFieldComponent, FormPageComponent, ObjectUuidComponent, SelectComponent, TranslocoPipe],
  templateUrl: './hosts-sharing.component.html',
})
export class HostsSharingComponent {
  readonly id = input.required<string>();
  private readonly hosts = inject(HostsService);
  protected readonly primaryContainerPathSelect = signal<Option[]>([]);
  protected readonly sharingContainers = signal<Option[]>([]);
  protected readonly form = new FormState<SharedHost, { id: number }>({
    fresh: () => ({
      Host: { id: 0, name: '', uuid: '', container_id: 0, hosts_to_containers_sharing: { _ids: [] } },
    }),
    load: () =>
      this.hosts.getSharing(this.id()).pipe(
        map((answer) => {
          const host = withoutOwnContainer(answer.host.Host);
          this.primaryContainerPathSelect.set(answer.primaryContainerPathSelect);
          this.sharingContainers.set(withSharing(answer, host.hosts_to_containers_sharing._ids).sharingContainers);
          return { ...answer.host, Host: host };
        }),
      ),
    save: (host) => this.hosts.updateSharing(host),
    title: marker('Host sharing'),
    link: ({ id }) => ['hosts', 'sharing', id],
    fallback: '/hosts/index',
  });
}
