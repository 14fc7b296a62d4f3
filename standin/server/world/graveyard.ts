/*
 * Keeps one list of removed hosts and one of removed services, filled at first with five entries
 * dated back from now, and later by add.
 */
import { uuidFrom } from './random';
import type { Host, Identified, Service } from './records';

export interface Deleted extends Identified {
  name: string;
  uuid: string;
  /** Zero for hosts. */
  host_id: number;
  created: number;
  perfdataDeleted: boolean;
}

/** Deleted hosts and services, which keep their measured values for a week. */
export class Graveyard {
  readonly hosts: Deleted[] = [];
  readonly services: Deleted[] = [];

  constructor(seed: string, now: number) {
    // The age in days doubles as the id and decides the flag: 2 days leave the measured values in
    // place, 9 days mark them as deleted.
    const old = (name: string, days: number, host_id: number): Deleted => ({
      id: days,
      name,
      uuid: uuidFrom(seed, 'deleted', name),
      host_id,
      created: now - days * 86400,
      perfdataDeleted: days > 7,
    });
    this.hosts.push(old('fra-app-15', 2, 0), old('fra-db-09', 9, 0), old('ham-win-03', 30, 0));
    this.services.push(old('Postfix queue', 3, 29), old('Telnet', 12, 29));
  }

  add(object: Host | Service, now: number): void {
    const { id, name, uuid } = object;
    const isService = 'host_id' in object;
    const host_id = isService ? object.host_id : 0;
    const place = isService ? this.services : this.hosts;
    // The offset keeps these ids away from the small seeded ones: host 5 becomes 100005.
    place.push({ id: id + 100000, name, uuid, host_id, created: now, perfdataDeleted: false });
  }
}
