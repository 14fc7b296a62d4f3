import type { Option } from '../../shared/records';
import type { HostRecord } from '../hosts.records';

/** What a container offers for a host: the settings, and the lists that their selects show. */
export const containerChoices = {
  hosttemplate_id: 'hosttemplates',
  hostgroups: 'hostgroups',
  notify_period_id: 'timeperiods',
  check_period_id: 'checkperiods',
  contacts: 'contacts',
  contactgroups: 'contactgroups',
  satellite_id: 'satellites',
  hosts_to_containers_sharing: 'sharingContainers',
  prometheus_exporters: 'exporters',
  sla_id: 'slas',
} as const satisfies Partial<Record<keyof HostRecord, string>>;

type Setting = keyof typeof containerChoices;

/**
 * For a host that comes back to a container: what it had there, and has lost only because the other container didn't offer
 * it. Whoever picks a wrong one by mistake loses nothing.
 */
export function chosenAgain(
  host: HostRecord,
  asLeft: HostRecord,
  offered: (list: string) => readonly Option[],
): Partial<HostRecord> {
  const changes: Record<string, unknown> = {};
  for (const [name, list] of Object.entries(containerChoices) as [Setting, string][]) {
    const isLost = (id: number): boolean => !offered(list).some(({ key }) => key === id);
    const has = host[name];
    const had = asLeft[name];
    if (typeof has === 'object' && has && typeof had === 'object' && had) {
      const lost = had._ids.filter((id) => !has._ids.includes(id) && isLost(id));
      if (lost.length > 0) changes[name] = { _ids: [...has._ids, ...lost] };
    } else if (!has && typeof had === 'number' && had > 0 && isLost(had)) changes[name] = had;
  }
  return changes as Partial<HostRecord>;
}
