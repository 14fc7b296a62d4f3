import { hostKind, ObjectKind, serviceKind } from '../../monitoring/states';
import { marker } from '../../shared/translation/marker';
import type { MapSummary, StateCounts, SummaryStatus } from '../maps.records';

export interface StateBox {
  /** A state's name in English, shown with a capital letter. */
  name: string;
  background: string;
  isAcknowledged: boolean;
  isInDowntime: boolean;
}

/** How many objects are in one state, and the way to them. */
export interface StateCount {
  count: number;
  state: string;
  buttonClass: string;
  right: string;
  list: string;
  ids: readonly number[];
}

export interface NameCell {
  text: string;
  title: string;
  right: string;
  route: string;
}

export interface SummaryFact {
  label: string;
  text?: string;
  /** An English text of our own. */
  hint?: string;
  markup?: string;
  name?: NameCell;
  state?: StateBox;
  /** Stand behind a word of their own, such as "Services: ". */
  totals?: { label: string; total: number }[];
  counts?: readonly StateCount[];
}

export interface SummaryRow {
  name: NameCell;
  state: StateBox;
  markup?: string;
  counts?: readonly StateCount[];
}

/** A summary as the panel draws it: labelled values, then tables of members. */
export interface SummaryView {
  title: string;
  icon: string;
  isDisabled: boolean;
  facts: SummaryFact[];
  tables: { heading: string; rows: SummaryRow[] }[];
}

export function stateBox(status: SummaryStatus | undefined): StateBox {
  if (!status?.isInMonitoring) {
    return { name: marker('Not in monitoring'), background: 'bg-primary', isAcknowledged: false, isInDowntime: false };
  }
  return {
    name: status.humanState,
    background: `bg-${status.humanState}${status.isHardstate ? '' : '-soft'}`,
    isAcknowledged: Boolean(status.problemHasBeenAcknowledged),
    isInDowntime: Boolean(status.scheduledDowntimeDepth),
  };
}

function overallState(name: string | undefined, members = 1): StateBox {
  const background = members > 0 ? `bg-${name ?? 'unknown'}` : 'bg-primary';
  return { name: name ?? 'unknown', background, isAcknowledged: false, isInDowntime: false };
}

function countsOf(
  kind: ObjectKind,
  counts: StateCounts | undefined,
  ids: readonly (readonly number[])[] = [],
): StateCount[] {
  return kind.states.map(({ label, buttonClass }, state) => ({
    count: counts?.state[state] ?? 0,
    state: label,
    buttonClass,
    right: `${kind.controller}.index`,
    list: kind.routes.index,
    ids: ids[state] ?? [],
  }));
}

const nameCell = (text: string, controller: string, page: string, id: number | undefined, title = text): NameCell => ({
  ...{ text, title },
  right: `${controller}.${page}`,
  route: id ? `/${controller}/${page}/${id}` : '',
});

const hostCell = (host: { id: number; hostname: string } | undefined): NameCell =>
  nameCell(host?.hostname ?? '', 'hosts', 'browser', host?.id);

function checkFacts(status: SummaryStatus | undefined): SummaryFact[] {
  if (!status?.isInMonitoring) return [];
  return [
    { label: marker('Output'), markup: status.outputHtml ?? '' },
    { label: marker('Perfdata'), text: status.perfdata ?? '' },
    { label: marker('Current attempt'), text: `${status.current_check_attempt} /${status.max_check_attempts}` },
    { label: marker('Last check'), text: status.lastCheck ?? '' },
    { label: marker('Next check'), text: status.nextCheck ?? '' },
  ];
}

const totalOf = (counts: StateCounts | undefined): number => counts?.total ?? 0;
const serviceTotal = (counts: StateCounts | undefined) => ({ label: marker('Services: '), total: totalOf(counts) });
const hostTotal = (counts: StateCounts | undefined) => ({ label: marker('Hosts: '), total: totalOf(counts) });

function serviceRows(services: MapSummary['Services'] | MapSummary['NotOkServices'] = []): SummaryRow[] {
  return services.map(({ Service, Servicestatus, ...row }) => {
    const host = 'Host' in row ? row.Host.hostname : 'hostname' in Service ? Service.hostname : '';
    const title = `${host}/${Service.servicename}`;
    const name = nameCell(Service.servicename, 'services', 'browser', Service.id, title);
    return { name, state: stateBox(Servicestatus), markup: Servicestatus.outputHtml ?? '' };
  });
}

function hostView(summary: MapSummary): Omit<SummaryView, 'title' | 'icon'> {
  const { Host, Hoststatus, Services = [], ServiceSummary, ServiceIdsGroupByState } = summary;
  const counts = countsOf(serviceKind, ServiceSummary, ServiceIdsGroupByState);
  return {
    isDisabled: Boolean(Host?.disabled),
    facts: [
      { label: marker('Hostname'), name: hostCell(Host) },
      { label: marker('Description'), text: Host?.description ?? '' },
      { label: marker('State'), state: stateBox(Hoststatus) },
      ...checkFacts(Hoststatus),
      {
        label: marker('Summary State'),
        ...(Services.length > 0 ? { state: overallState(summary.CumulatedHumanState) } : {}),
      },
      {
        label: marker('Summary Output'),
        totals: [serviceTotal(ServiceSummary)],
        counts: totalOf(ServiceSummary) > 0 ? counts : [],
      },
    ],
    tables: [{ heading: serviceKind.texts.one, rows: serviceRows(Services) }],
  };
}

function serviceView({ Host, Hoststatus, Service, Servicestatus }: MapSummary): Omit<SummaryView, 'title' | 'icon'> {
  const change = Servicestatus?.isInMonitoring
    ? [{ label: marker('Last state change'), text: Servicestatus.last_state_change ?? '' }]
    : [];
  return {
    isDisabled: Boolean(Service?.disabled),
    facts: [
      { label: marker('Hostname'), name: hostCell(Host) },
      { label: marker('Host state'), state: stateBox(Hoststatus) },
      { label: marker('Service'), name: nameCell(Service?.servicename ?? '', 'services', 'browser', Service?.id) },
      { label: marker('Description'), text: Service?.description ?? '' },
      { label: marker('State'), state: stateBox(Servicestatus) },
      ...checkFacts(Servicestatus),
      ...change,
    ],
    tables: [],
  };
}

function hostgroupView(summary: MapSummary): Omit<SummaryView, 'title' | 'icon'> {
  const { Hostgroup, HostIdsGroupByState, ServiceIdsGroupByState, Hosts = [] } = summary;
  const [hosts, services] = [Hostgroup?.HostSummary, Hostgroup?.TotalServiceSummary];
  return {
    isDisabled: false,
    facts: [
      {
        label: marker('Host group name'),
        name: nameCell(Hostgroup?.name ?? '', 'hostgroups', 'extended', Hostgroup?.id),
      },
      { label: marker('Description'), text: Hostgroup?.description ?? '' },
      { label: marker('Summary state'), state: overallState(summary.CumulatedHumanState) },
      { label: marker('Summary output'), totals: [hostTotal(hosts), serviceTotal(services)] },
      { label: marker('Hosts overview'), counts: countsOf(hostKind, hosts, HostIdsGroupByState) },
      { label: marker('Services overview'), counts: countsOf(serviceKind, services, ServiceIdsGroupByState) },
    ],
    tables: [
      {
        heading: hostKind.texts.one,
        rows: Hosts.map((row) => ({
          name: hostCell(row.Host),
          state: stateBox(row.Hoststatus),
          counts: countsOf(serviceKind, row.ServiceSummary, row.ServiceIdsGroupByState),
        })),
      },
    ],
  };
}

function servicegroupView(summary: MapSummary): Omit<SummaryView, 'title' | 'icon'> {
  const { Servicegroup, ServiceSummary, ServiceIdsGroupByState, Services } = summary;
  const total = totalOf(ServiceSummary);
  return {
    isDisabled: false,
    facts: [
      {
        label: marker('Service group name'),
        name: nameCell(Servicegroup?.name ?? '', 'servicegroups', 'extended', Servicegroup?.id),
      },
      { label: marker('Description'), text: Servicegroup?.description ?? '' },
      { label: marker('Summary state'), state: overallState(summary.CumulatedHumanState, total) },
      { label: marker('Summary output'), totals: [serviceTotal(ServiceSummary)] },
      {
        label: marker('Services overview'),
        counts: total > 0 ? countsOf(serviceKind, ServiceSummary, ServiceIdsGroupByState) : [],
      },
    ],
    tables: [{ heading: serviceKind.texts.one, rows: serviceRows(Services) }],
  };
}

/** Maps, status pages and their groups: what is behind them, and what of it isn't well. */
function membersView(summary: MapSummary, names: SummaryFact[]): Omit<SummaryView, 'title' | 'icon'> {
  const { HostSummary: hosts, ServiceSummary: services, NotOkHosts = [] } = summary;
  return {
    isDisabled: false,
    facts: [
      ...names,
      {
        label: marker('Summary state'),
        state: overallState(summary.CumulatedHumanState, totalOf(hosts) + totalOf(services)),
      },
      { label: marker('Summary output'), totals: [hostTotal(hosts), serviceTotal(services)] },
      {
        label: marker('Hosts overview'),
        counts: totalOf(hosts) > 0 ? countsOf(hostKind, hosts, summary.HostIdsGroupByState) : [],
      },
      {
        label: marker('Services overview'),
        counts: totalOf(services) > 0 ? countsOf(serviceKind, services, summary.ServiceIdsGroupByState) : [],
      },
      { label: marker('Host and services are not in state UP/OK'), hint: marker(' maximum 20') },
    ],
    tables: [
      {
        heading: hostKind.texts.one,
        rows: NotOkHosts.map(({ Host, Hoststatus }) => ({
          ...{ name: hostCell(Host), state: stateBox(Hoststatus), markup: Hoststatus.outputHtml ?? '' },
        })),
      },
      { heading: serviceKind.texts.one, rows: serviceRows(summary.NotOkServices) },
    ],
  };
}

export function summaryView(type: string, summary: MapSummary): SummaryView | undefined {
  const { Map: map, Statuspage: page, Statuspagegroup: group } = summary;
  const view = (): Omit<SummaryView, 'title'> | undefined => {
    switch (type) {
      case 'host':
        return { icon: hostKind.icon, ...hostView(summary) };
      case 'service':
        return { icon: serviceKind.icon, ...serviceView(summary) };
      case 'hostgroup':
        return { icon: 'fa-solid fa-server', ...hostgroupView(summary) };
      case 'servicegroup':
        return { icon: 'fa-solid fa-gears', ...servicegroupView(summary) };
      case 'map': {
        const name = nameCell(map?.name ?? '', 'map_module', 'mapeditors/view', map?.id);
        return {
          icon: 'fa-solid fa-map',
          ...membersView(summary, [
            { label: marker('Map name'), name: { ...name, right: 'mapmodule.mapeditors.view' } },
            { label: marker('Map title'), text: map?.title ?? '' },
          ]),
        };
      }
      case 'statuspage':
      case 'statuspagegroup': {
        const shown = page ?? group;
        const controller = page ? 'statuspages' : 'statuspagegroups';
        const name = nameCell(shown?.name ?? '', controller, 'view', shown?.id);
        return { icon: 'fa-solid fa-circle-info', ...membersView(summary, [{ label: marker('Name'), name }]) };
      }
      default:
        return undefined;
    }
  };
  const found = view();
  return found && { title: titles[type] ?? '', ...found, tables: found.tables.filter(({ rows }) => rows.length > 0) };
}

const titles: Readonly<Record<string, string>> = {
  host: marker('Host'),
  service: marker('Service'),
  hostgroup: marker('Host group'),
  servicegroup: marker('Service group'),
  map: marker('Map'),
  statuspage: marker('Status page'),
  statuspagegroup: marker('Status page group'),
};
