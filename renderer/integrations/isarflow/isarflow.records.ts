import type { ListAnswer } from '../../shared/lists/lists.records';

export interface IsarFlowInterface {
  id: number;
  interface_name: string;
}

export interface IsarFlowHostRow {
  id?: number;
  host_id: number;
  /** None, once the host is no longer monitored. */
  host: { name: string } | null;
  description: string;
  ipaddress: string;
  isarflow_interfaces: readonly IsarFlowInterface[];
}

export interface IsarFlowHostsAnswer extends ListAnswer {
  isarflowHosts: IsarFlowHostRow[];
}

/** The kinds of reports: the keys of an interface's addresses. */
export enum IsarFlowTabs {
  TopSnmpInterfaces = 'TopSnmpInterfaces',
  TopProtocols = 'TopProtocols',
  IpSlaUdpJitterProbes = 'IpSlaUdpJitterProbes',
}

export interface IsarFlowInterfaceAnswer {
  isarFlowInterfaceInformation: IsarFlowInterface;
  urls: Readonly<Partial<Record<IsarFlowTabs, string>>>;
}
