/*
 * Rebuilds the notifications of one object from its state history, acknowledgements and custom
 * messages, instead of storing them. The events are gathered, sorted by time and then multiplied
 * by the contacts, so each contact has a record of each event.
 */
import { hostOutput, serviceOutput } from './measure';
import type { Command, Contact, Host, Service } from './records';
import { byId, type World } from './world';

export interface Notification {
  id: number;
  object: Host | Service;
  time: number;
  state: number;
  /** 0 alert, 1 acknowledgement, 5 downtime start, 8 custom */
  reason: number;
  contact: Contact;
  command: Command;
  text?: string;
}

export function contactsFor(world: World, object: Host | Service): Contact[] {
  const settings = world.settings(object);
  const inGroups = settings.contactgroups._ids.flatMap(
    (id) => (byId(world.contactgroups, id)?.['contacts'] as { _ids: number[] } | undefined)?._ids ?? [],
  );
  // The set drops a contact who is named both directly and through a group; ids without a contact
  // vanish.
  return [...new Set([...settings.contacts._ids, ...inGroups])].flatMap((id) => byId(world.contacts, id) ?? []);
}

/** Whom the core told of an object's problems, recoveries, acknowledgements and downtimes, the oldest first. */
export function notificationsOf(
  world: World,
  object: Host | Service,
  now = world.clock.now(),
  since = -Infinity,
): Notification[] {
  const command = byId(world.commands, 'host_id' in object ? 14 : 13);
  if (!command || !world.settings(object).notifications_enabled) return [];
  const events: Pick<Notification, 'time' | 'state' | 'reason' | 'text'>[] = [];
  // Follows hard changes, so a recovery counts only after a hard problem, and soft changes are
  // passed over.
  let wasTold = false;
  for (const change of world.watch(object).history(now)) {
    if (!change.hard || (change.state === 0 && !wasTold)) continue;
    wasTold = change.state !== 0;
    // Changes during a downtime send no message.
    if (!world.maintenance.runningDowntime(object, change.time)) {
      events.push({ time: change.time, state: change.state, reason: 0 });
    }
  }
  for (const item of world.maintenance.acknowledgementsOf(object)) {
    // The state at the time of the acknowledgement, not the present one.
    const state = world.watch(object).current(item.time).state;
    if (item.notify && item.time <= now) events.push({ time: item.time, state, reason: 1, text: item.comment });
  }
  events.push(...world.maintenance.customNotifications.filter((item) => item.object === object));
  const contacts = contactsFor(world, object);
  return events
    .sort((left, right) => left.time - right.time)
    .flatMap((event, place) => {
      // Numbers come from the place among all events, before "since" cuts any off, so a record
      // keeps its id whatever period is asked for. For object 3 with two contacts, the second
      // event gets 30002 and 30003.
      const first = object.id * 10000 + place * contacts.length;
      return event.time < since
        ? []
        : contacts.map((contact, index) => ({ id: first + index, ...event, contact, command, object }));
    });
}

/**
 * Alerts carry no text of their own, so theirs is the check output at that time.
 */
export const notificationText = (world: World, { object, text, time }: Notification): string =>
  text ?? ('host_id' in object ? serviceOutput(world, object, time) : hostOutput(world, object, time));
