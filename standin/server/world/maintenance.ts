/*
 * Records downtimes, acknowledgements and custom notifications, and answers which of them apply to
 * an object at a given moment. The constructor invents a past from each object's state history,
 * adds random downtimes, then the planned works of the stories. Later entries pass through plan
 * and acknowledge, which write both a flat list and a map by object; the queries read the maps.
 */
import { pick, randomFrom } from './random';
import type { Host, Service } from './records';
import { commentsOn, plans, works } from './stories';
import type { World } from './world';

export interface Downtime {
  id: number;
  object: Host | Service;
  entered: number;
  start: number;
  end: number;
  author: string;
  comment: string;
  /**
   * The moment of cancelling; the downtime counts as running until then.
   */
  cancelled?: number;
}

export interface Acknowledgement {
  object: Host | Service;
  time: number;
  author: string;
  comment: string;
  sticky: boolean;
  notify: boolean;
  /** When someone took it back or the problem ended. */
  ended?: number;
}

export interface CustomNotification {
  object: Host | Service;
  time: number;
  state: number;
  reason: number;
  text: string;
}

/** What people planned and said about problems: downtimes and acknowledgements, past, running and to come. */
export class MaintenanceBook {
  readonly downtimes: Downtime[] = [];
  readonly acknowledgements: Acknowledgement[] = [];
  readonly customNotifications: CustomNotification[] = [];

  /**
   * Keyed by the object itself, not its id, because a host and a service can have the same id.
   */
  private readonly byObject = new Map<Host | Service, Acknowledgement[]>();
  private readonly plannedFor = new Map<Host | Service, Downtime[]>();

  /**
   * The world must already have its clock, users, hosts and services and be able to answer watch
   * and checkOf, since all are used here.
   */
  constructor(private readonly world: World) {
    const now = world.clock.now();
    const authors = world.users.slice(0, 5).map((user) => `${user.firstname} ${user.lastname}`);
    for (const object of [...world.hosts, ...world.services]) {
      const random = randomFrom(world.seed, 'maintenance', object.uuid);
      const history = world.watch(object).history(now);
      const comments = commentsOn('host_id' in object ? world.checkOf(object) : undefined);
      history.forEach((change, index) => {
        const until = history[index + 1]?.time ?? now;
        // Only hard problems that lasted at least 15 minutes can be acknowledged, and of those
        // about 45 in 100 are.
        if (change.state === 0 || !change.hard || until - change.time < 900 || random() > 0.45) return;
        // At most 599 seconds after the change, so it falls before the end of a problem that
        // lasted 900.
        const time = change.time + Math.floor(random() * 600);
        // Stays undefined for the latest change, whose acknowledgement is then still open.
        const ended = history[index + 1]?.time;
        const note = { author: pick(random, authors), comment: pick(random, comments), sticky: random() < 0.3 };
        this.acknowledge({ object, time, notify: true, ...note, ...(ended ? { ended } : {}) });
      });
      if (random() < 0.06) {
        // Starts lie between 15 days ago and 5 days ahead, cut down to a full quarter of an hour.
        // A draw of 0.5 gives 5 days ago. The length is 1 to 60 full hours.
        const start = Math.floor((now + (random() - 0.75) * 20 * 86400) / 900) * 900;
        this.plan(
          object,
          start,
          start + 3600 * (1 + Math.floor(random() * 60)),
          pick(random, authors),
          pick(random, plans),
        );
      }
    }
    this.planWorks(authors);
  }

  /** Each with all services of the host. */
  private planWorks(authors: readonly string[]): void {
    const { world } = this;
    // Works are given in hours relative to the current full hour: at 14:20, a "from" of 2 means
    // 16:00.
    const hour = Math.floor(world.clock.now() / 3600);
    for (const { hosts, from, to, author, comment } of works) {
      for (const host of world.hosts.filter(({ name }) => hosts.test(name))) {
        for (const object of [host, ...world.servicesOf(host)]) {
          this.plan(object, (hour + from) * 3600, (hour + to) * 3600, authors[author] ?? '', comment);
        }
      }
    }
  }

  plan(object: Host | Service, start: number, end: number, author: string, comment: string): Downtime {
    // One minute before the start or before now, whichever is earlier, so a downtime in the past
    // was also entered in the past.
    const entered = Math.min(start, this.world.clock.now()) - 60;
    const downtime = { id: this.downtimes.length + 1, object, entered, start, end, author, comment };
    this.downtimes.push(downtime);
    const known = this.plannedFor.get(object);
    if (known) known.push(downtime);
    else this.plannedFor.set(object, [downtime]);
    return downtime;
  }

  downtimesOf(object: Host | Service): Downtime[] {
    return this.plannedFor.get(object) ?? [];
  }

  runningDowntime(object: Host | Service, now = this.world.clock.now()): Downtime | undefined {
    // The start belongs to the downtime and the end doesn't. One from 100 to 200 that is cancelled
    // at 150 runs at 149 but not at 150; cancelled before 100, it never runs.
    return this.downtimesOf(object).find(
      ({ start, end, cancelled }) => start <= now && now < Math.min(end, cancelled ?? Infinity),
    );
  }

  plannedDowntimes(object: Host | Service, now = this.world.clock.now()): Downtime[] {
    // One that starts exactly now is already running and isn't listed here.
    return this.downtimesOf(object).filter((downtime) => downtime.start > now && downtime.cancelled === undefined);
  }

  acknowledgementsOf(object: Host | Service): Acknowledgement[] {
    return this.byObject.get(object) ?? [];
  }

  acknowledge(acknowledgement: Acknowledgement): void {
    this.acknowledgements.push(acknowledgement);
    const known = this.byObject.get(acknowledgement.object);
    if (known) known.push(acknowledgement);
    else this.byObject.set(acknowledgement.object, [acknowledgement]);
  }

  /** An acknowledgement ends with its problem; one that isn't sticky also with the next change of state. */
  acknowledgement(object: Host | Service, now = this.world.clock.now()): Acknowledgement | undefined {
    const current = this.world.watch(object).current(now);
    if (current.state === 0) return undefined;
    const since = this.world.watch(object).since(now);
    // The latest recorded entry that fits wins. If the state changed at 200, one made at 150
    // counts only if it is sticky.
    return this.acknowledgementsOf(object).findLast(
      (item) => item.time <= now && now < (item.ended ?? Infinity) && (item.sticky || item.time >= since),
    );
  }
}
