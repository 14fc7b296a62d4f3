import type { ListAnswer } from '../shared/lists/lists.records';

/** Anybody in the network can send a trap: all its texts are somebody's own words. */
export interface SnmpTrap {
  id: number;
  severity: string;
  eventname: string;
  eventid: string;
  trapoid: string;
  hostname: string;
  agentip: string;
  formatline: string;
}

export interface SnmpTrapsAnswer extends ListAnswer {
  snmptt_entries: readonly { Snmptt: SnmpTrap }[];
}
