import { marker } from '../../../shared/translation/marker';

/** The two logs of what an agreement has seen of an object. */
export const statusLogs = {
  host: {
    route: '/sla_module/sla_availability_status_hosts_log/index',
    permission: 'slamodule.SlaAvailabilityStatusHostsLog.index',
  },
  service: {
    route: '/sla_module/sla_availability_status_services_log/index',
    permission: 'slamodule.SlaAvailabilityStatusServicesLog.index',
  },
} as const;

export const viewStatusLog = marker('View status log');
