// What the page of a host group places: the agreements of its hosts.
export { SlaHostgroupHostsStatusOverviewComponent } from './sla-hostgroup-hosts-status-overview.component';
