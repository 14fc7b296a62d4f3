import { inject } from '@angular/core';
import { HostsService } from '../../hosts/hosts.service';
import { optionSource, OptionsFrom } from '../../shared/controls';

/** The instances that a filter offers, asked for when it is opened. */
export function satelliteOptions(): OptionsFrom {
  const hosts = inject(HostsService);
  return optionSource({ load: () => hosts.getSatellites(), selected: () => [], keyType: 'number' });
}
