import type { ListParameters } from '../shared/lists';

export const SnmpttListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Snmptt.id',
  page: 1,
  direction: 'desc',
  'filter[Snmptt.eventname]': '',
  'filter[Snmptt.eventid]': '',
  'filter[Snmptt.trapoid]': '',
  'filter[Snmptt.hostname]': '',
  'filter[Snmptt.agentip]': '',
  'filter[Snmptt.severity]': '',
  'filter[Snmptt.formatline]': '',
});

const states = ['ok', 'up', 'warning', 'critical', 'down', 'unknown', 'unreachable'];

/** The class of a severity's colour. Only words that name a state have one of their own: others come from outside. */
export const severityClass = (severity: string): string => (states.includes(severity) ? severity : 'text-info');
