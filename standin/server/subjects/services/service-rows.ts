import type { ObjectTypeLabel } from '../../../../renderer/monitoring/monitoring.records';
import type { ServiceRow } from '../../../../renderer/services/services.records';
import { found, type Call } from '../../rules/call';
import { checks } from '../../world/checks';
import type { Service } from '../../world/records';
import { statusOf } from '../../world/status';
import { hostPart } from '../hosts/host-rows';

const types: Record<number, ObjectTypeLabel> & { 1: ObjectTypeLabel } = {
  1: { title: 'Generic service', icon: 'fa-cog', rotate: 0, class: 'border-generic', color: 'text-generic' },
  2: { title: 'EVC service', icon: 'fa-sitemap', rotate: 90, class: 'border-evc', color: 'text-evc' },
  16: { title: 'Agent service', icon: 'fa-user-secret', rotate: 0, class: 'border-agent', color: 'text-agent' },
  32: { title: 'Prometheus service', icon: 'fa-burn', rotate: 0, class: 'border-prometheus', color: 'text-prometheus' },
};

export const serviceType = (service: Service): ObjectTypeLabel => types[service.service_type] ?? types[1];

/** The `Service` part of rows and pages. */
export function servicePart(call: Call, service: Service) {
  const { world } = call;
  const settings = world.settings(service);
  const mayEdit = world.mayEdit(call.user, service.container_id);
  return {
    id: service.id,
    uuid: service.uuid,
    host_id: service.host_id,
    hostname: world.host(service.host_id)?.name ?? '',
    servicename: service.name,
    name: service.name,
    description: settings.description,
    priority: settings.priority,
    tags: settings.tags,
    keywords: settings.tags.split(',').filter((tag) => tag !== ''),
    service_type: service.service_type,
    disabled: service.disabled,
    active_checks_enabled: Boolean(settings.active_checks_enabled),
    has_graph: checks[world.checkOf(service)].metrics.length > 0,
    allow_edit: mayEdit,
    allowEdit: mayEdit,
  };
}

export function serviceRow(service: Service, call: Call): ServiceRow {
  const host = found(call.world.host(service.host_id));
  return {
    Service: servicePart(call, service),
    Servicestatus: statusOf(call.world, service, call.user),
    Host: hostPart(call, host),
    Hoststatus: statusOf(call.world, host, call.user),
    ServiceType: serviceType(service),
  };
}
