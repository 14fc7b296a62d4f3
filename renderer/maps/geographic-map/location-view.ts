import {
  countsOf,
  hostTotal,
  overallState,
  serviceTotal,
  stateBox,
  SummaryFact,
  totalOf,
} from '../../monitoring/state-summary';
import { hostKind, serviceKind } from '../../monitoring/states';
import { marker } from '../../shared/translation/marker';
import type { LocationSummary } from '../geographic-map.records';

export interface LocationView {
  id: number | undefined;
  name: string;
  facts: SummaryFact[];
}

export function locationView(summary: LocationSummary): LocationView {
  const { Location, HostSummary: hosts, ServiceSummary: services } = summary;
  const state = Location.noObjectsInMonitoring
    ? stateBox(undefined)
    : overallState(summary.CumulatedHumanState, totalOf(hosts) + totalOf(services));
  const members: SummaryFact[] = [
    { label: marker('Summary output'), totals: [hostTotal(hosts), serviceTotal(services)] },
    { label: marker('Hosts overview'), counts: countsOf(hostKind, hosts, summary.HostIdsGroupByState) },
    { label: marker('Services overview'), counts: countsOf(serviceKind, services, summary.ServiceIdsGroupByState) },
  ];
  return {
    id: Location.Locations?.id,
    name: Location.name,
    facts: [{ label: marker('Summary State'), state }, ...(Location.noObjectsInMonitoring ? [] : members)],
  };
}
