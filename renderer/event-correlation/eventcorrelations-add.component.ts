import { Component, inject } from '@angular/core';
import { HostFormComponent, HostVariant, hostVariant } from '../hosts/host-form/host-form-panel';
import { HostTypesEnum } from '../hosts/hosts.records';
import { marker } from '../shared/translation/marker';
import { EventcorrelationsService } from './eventcorrelations.service';

const controller = '/eventcorrelation_module/eventcorrelations';

function correlation(): HostVariant {
  const correlations = inject(EventcorrelationsService);
  return {
    section: marker('Event Correlations'),
    heading: marker('Create new event correlation'),
    submitLabel: marker('Create event correlation'),
    title: marker('Event Correlation'),
    list: `${controller}/index`,
    // There is no machine behind it that had an address
    starts: { host_type: HostTypesEnum.EVK_HOST, address: '127.0.0.1' },
    save: (host) => correlations.add(host),
    // Its tree is built there
    next: (id) => `${controller}/editCorrelation/${id}`,
  };
}

/** A correlation is a host of its own. */
@Component({
  selector: 'vtx-eventcorrelations-add',
  imports: [HostFormComponent],
  providers: [{ provide: hostVariant, useFactory: correlation }],
  template: `<vtx-host-form />`,
})
export class EventcorrelationsAddComponent {}
