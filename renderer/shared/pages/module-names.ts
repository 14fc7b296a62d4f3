import { marker } from '../translation/marker';

/** Server modules by the first part of their screens' addresses. */
const moduleNames: Readonly<Record<string, string>> = {
  changecalendar_module: marker('Changecalendar Module'),
  customalert_module: marker('Custom Alert Module'),
  distribute_module: marker('Distribute Module'),
  eventcorrelation_module: marker('Event Correlation Module'),
  grafana_module: marker('Grafana Module'),
  import_module: marker('Import Module'),
  isarflow_module: marker('IsarFlow Module'),
  jira_module: marker('Jira Module'),
  map_module: marker('Map Module'),
  mattermost_module: marker('Mattermost Module'),
  msteams_module: marker('MSTeams Module'),
  openstreetmap_module: marker('OpenStreetMap Module'),
  pagerduty_module: marker('PagerDuty Module'),
  prometheus_module: marker('Prometheus Module'),
  scm_module: marker('Service Capacity Management Module'),
  servicenow_module: marker('ServiceNow Module'),
  slack_module: marker('Slack Module'),
  sla_module: marker('Service Level Agreement Module'),
  snmp_trap_module: marker('Snmp Trap Module'),
};

/** The module that a page belongs to, or nothing for the server's core. */
export const moduleAt = (address: string): string => moduleNames[/^\/?(\w+)/.exec(address)?.[1] ?? ''] ?? '';
