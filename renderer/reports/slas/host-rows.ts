import { valuesOf } from '../../shared/records';

/** A line of a list in which each host is followed by its services: the host, the headings above its services, or one of them. */
export interface HostRow<Host, Service> {
  host: Host;
  service?: Service;
  isHead?: boolean;
}

interface Identified {
  id: number;
}

export const hostRows = <Service extends Identified, Host extends Identified & { services: readonly Service[] }>(
  hosts: readonly Host[],
): HostRow<Host, Service>[] =>
  valuesOf(hosts).flatMap((host): HostRow<Host, Service>[] => {
    const services = valuesOf(host.services);
    const head = services.length > 0 ? [{ host, isHead: true }] : [];
    return [{ host }, ...head, ...services.map((service) => ({ host, service }))];
  });

type Row = HostRow<Identified, Identified>;

export const hostRowId = ({ host, service, isHead }: Row): string =>
  service ? `service ${service.id}` : `${isHead ? 'services of' : 'host'} ${host.id}`;

export const hostRowClass = ({ service, isHead }: Row): string =>
  service ? '' : isHead ? 'services-head' : 'host-row';
