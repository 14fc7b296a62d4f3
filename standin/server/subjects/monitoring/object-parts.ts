import type {
  Acknowledgement as ShownAcknowledgement,
  ContactEntry,
} from '../../../../renderer/monitoring/object-page/object-page.records';
import type { ArgumentValue as ShownArgumentValue } from '../../../../renderer/monitoring/object-form/object-form.records';
import type { DowntimeRecord } from '../../../../renderer/operations/downtimes/downtime-list.records';
import type { Call } from '../../rules/call';
import { duration, formatTime } from '../../world/clock';
import type { Acknowledgement, Downtime } from '../../world/maintenance';
import type { ArgumentValue, CheckSettings, Host, Ids, Service, Template } from '../../world/records';
import { escapeHtml, statusOf } from '../../world/status';
import { byId } from '../../world/world';
import { isAdministrator } from '../shell/permissions';

/** A downtime as lists, pages and hover texts show it. */
export function downtimeRecord(call: Call, downtime: Downtime): DowntimeRecord {
  const { user, world } = call;
  const now = world.clock.now();
  const end = Math.min(downtime.end, downtime.cancelled ?? Infinity);
  const wasStarted = downtime.start <= now && end > downtime.start;
  const isExpired = end <= now;
  const time = (seconds: number): string => formatTime(seconds, user.timezone);
  return {
    internalDowntimeId: downtime.id,
    authorName: downtime.author,
    commentData: downtime.comment,
    entryTime: time(downtime.entered),
    scheduledStartTime: time(downtime.start),
    scheduledEndTime: time(downtime.end),
    actualStartTime: wasStarted ? time(downtime.start) : '',
    actualEndTime: wasStarted && isExpired ? time(end) : '',
    durationHuman: duration(downtime.end - downtime.start),
    actualDurationHuman: wasStarted && isExpired ? duration(end - downtime.start) : '',
    wasCancelled: downtime.cancelled !== undefined,
    wasStarted,
    isRunning: wasStarted && !isExpired,
    isExpired,
    allowEdit: world.mayEdit(user, downtime.object.container_id),
    isCancellable: !isExpired,
  };
}

export function acknowledgementRecord({ user }: Call, item: Acknowledgement): ShownAcknowledgement {
  return {
    author_name: item.author,
    entry_time: formatTime(item.time, user.timezone),
    comment_data: escapeHtml(item.comment),
    commentDataHtml: escapeHtml(item.comment),
    is_sticky: item.sticky,
  };
}

export function contactsOf(
  call: Call,
  settings: CheckSettings,
): { contacts: ContactEntry[]; contactgroups: ContactEntry[] } {
  const { world } = call;
  const allowEdit = isAdministrator(call.user);
  return {
    contacts: settings.contacts._ids.flatMap((id) => {
      const contact = byId(world.contacts, id);
      return contact ? [{ id, name: contact.name, allowEdit }] : [];
    }),
    contactgroups: settings.contactgroups._ids.flatMap((id) => {
      const group = byId(world.contactgroups, id);
      return group ? [{ id, name: group.container.name, container: { name: group.container.name }, allowEdit }] : [];
    }),
  };
}

/** One row for each argument of a command, with the values that are known for them. */
export function argumentRows({ world }: Call, commandId: number, values: ArgumentValue[]): ShownArgumentValue[] {
  return (byId(world.commands, commandId)?.commandarguments ?? []).map((argument) => ({
    commandargument_id: argument.id,
    value: values.find((value) => value.commandargument_id === argument.id)?.value ?? '',
    commandargument: argument,
  }));
}

/** The command line with its macros filled in, and whether it shows a password. */
export function commandLine({ world }: Call, host: Host, settings: CheckSettings): { line: string; isSecret: boolean } {
  let isSecret = false;
  const values = (settings['argumentvalues'] as ArgumentValue[] | undefined) ?? [];
  const command = byId(world.commands, settings.command_id);
  const line = (command?.command_line ?? '').replace(/\$(\w+)\$/g, (macro, name: string) => {
    if (name === 'HOSTADDRESS') return host.address;
    if (name === 'USER1') return '/opt/vantorix/lib/plugins';
    if (name.startsWith('ARG')) return values[Number(name.slice(3)) - 1]?.value ?? '';
    const variable = world.settings(host).customvariables.find((item) => `_HOST${item.name}` === name);
    isSecret ||= variable?.password === 1;
    return variable?.value ?? macro;
  });
  return { line, isSecret };
}

/** A template under the names that the forms compare with: settings, member lists and argument values. */
export function templateRecord(call: Call, template: Template | undefined, kind: 'host' | 'service'): object {
  if (!template) return {};
  const { settings, ...identity } = template;
  const { argumentvalues, ...fields } = settings;
  const values = argumentRows(call, settings.command_id, (argumentvalues as ArgumentValue[] | undefined) ?? []);
  return {
    ...identity,
    ...fields,
    [`${kind}templatecommandargumentvalues`]: values,
    [`${kind}templateeventcommandargumentvalues`]: argumentRows(call, settings.eventhandler_command_id, []),
  };
}

export const contactSet = (settings: CheckSettings | undefined): { contacts: Ids; contactgroups: Ids } => ({
  contacts: settings?.contacts ?? { _ids: [] },
  contactgroups: settings?.contactgroups ?? { _ids: [] },
});

/** The members that the pages of hosts and services have in common. */
export function pageParts(call: Call, object: Host | Service) {
  const { world, user } = call;
  const settings = world.settings(object);
  const acknowledgement = world.maintenance.acknowledgement(object);
  const downtime = world.maintenance.runningDowntime(object);
  return {
    status: statusOf(world, object, user),
    acknowledgement: acknowledgement ? acknowledgementRecord(call, acknowledgement) : null,
    downtime: downtime ? downtimeRecord(call, downtime) : null,
    plannedDowntimes: world.maintenance.plannedDowntimes(object).map((item) => downtimeRecord(call, item)),
    checkCommand: { Command: byId(world.commands, settings.command_id) },
    checkPeriod: byId(world.timeperiods, settings.check_period_id),
    notifyPeriod: byId(world.timeperiods, settings.notify_period_id),
  };
}

export function mergedParts(call: Call, object: Host | Service) {
  const { world } = call;
  const settings = world.settings(object);
  const shared = 'hosts_to_containers_sharing' in object ? object.hosts_to_containers_sharing._ids : [];
  const place = (id: number): { id: number; name: string } => ({ id, name: world.containerPath(id) });
  return {
    ...settings,
    ...contactsOf(call, settings),
    id: object.id,
    uuid: object.uuid,
    name: object.name,
    disabled: object.disabled,
    container_id: object.container_id,
    container: place(object.container_id),
    sharedContainers: shared.map(place),
    allowEdit: world.mayEdit(call.user, object.container_id),
    allow_edit: world.mayEdit(call.user, object.container_id),
    checkIntervalHuman: duration(settings.check_interval),
    retryIntervalHuman: duration(settings.retry_interval),
    notificationIntervalHuman: duration(settings.notification_interval),
  };
}
