import type {
  HostTimeline,
  ServiceTimeline,
  TimelineItem,
} from '../../../../renderer/monitoring/timeline/timeline.records';
import type { Call } from '../../rules/call';
import type { Host, Service } from '../../world/records';
import { notificationsOf } from '../../world/notifications';
import { escapeHtml, stateName } from '../../world/status';

const day = 86400;

const groups = { checkPeriod: 1, downtimes: 2, notifications: 3, service: 4, host: 5, acknowledgements: 6 };

/** What happened to a host or service between two moments, one row for each kind of event. */
export function timelineOf(call: Call, object: Host | Service): HostTimeline | ServiceTimeline {
  const { world, query } = call;
  const now = world.clock.now();
  const asked = (name: string): number => Math.floor(Number(query.get(name) ?? -1));
  const end = asked('end') > 0 ? Math.min(asked('end'), now) : now;
  const start = asked('start') > 0 ? asked('start') : now - 3 * day;

  const item = (
    group: number,
    from: number,
    to: number,
    className: string,
    title: string,
    type = 'range',
  ): TimelineItem => ({
    group,
    start: new Date(from * 1000).toISOString(),
    end: new Date(to * 1000).toISOString(),
    className,
    content: type === 'range' ? '' : `<i class="fa fa-${type === 'box' ? 'envelope' : 'user'} ${className}"></i>`,
    title: escapeHtml(title),
    type: type === 'range' ? 'range' : 'point',
  });

  const states = (target: Host | Service, group: number): TimelineItem[] => {
    const history = world.watch(target).history(end);
    return history.flatMap((change, place) => {
      const until = history[place + 1]?.time ?? end;
      if (until < start) return [];
      const name = stateName(target, change.state);
      const text = `${name} (${change.hard ? 'hard' : 'soft'})`;
      return [item(group, Math.max(change.time, start), until, `bg-${name}${change.hard ? '' : '-soft'}`, text)];
    });
  };

  const isService = 'host_id' in object;
  const host = isService ? world.host(object.host_id) : object;
  const rows = [
    { id: groups.checkPeriod, content: 'Check period' },
    { id: groups.downtimes, content: 'Downtimes' },
    { id: groups.notifications, content: 'Notifications' },
    { id: groups.acknowledgements, content: 'Acknowledgements' },
    ...(isService ? [{ id: groups.service, content: 'Service state' }] : []),
    { id: groups.host, content: 'Host state' },
  ];
  const isInside = (time: number): boolean => time >= start && time <= end;
  return {
    start,
    end,
    groups: rows,
    statehistory: host ? states(host, groups.host) : [],
    ...(isService ? { servicestatehistory: states(object, groups.service) } : {}),
    downtimes: world.maintenance
      .downtimesOf(object)
      .filter((downtime) => downtime.start <= end && downtime.end >= start)
      .map((downtime) =>
        item(
          groups.downtimes,
          downtime.start,
          downtime.cancelled ?? downtime.end,
          downtime.cancelled === undefined ? 'bg-downtime' : 'bg-downtime-cancelled',
          `${downtime.author}: ${downtime.comment}`,
        ),
      ),
    notifications: notificationsOf(world, object, end)
      .filter((notification) => isInside(notification.time))
      .map(({ time, contact }) => item(groups.notifications, time, time + 60, 'txt-notification', contact.name, 'box')),
    acknowledgements: world.maintenance.acknowledgements
      .filter((entry) => entry.object === object && isInside(entry.time))
      .map((entry) =>
        item(
          groups.acknowledgements,
          entry.time,
          entry.time + 60,
          'txt-ack',
          `${entry.author}: ${entry.comment}`,
          'user',
        ),
      ),
    timeranges: [{ ...item(groups.checkPeriod, start, end, '', '24x7'), type: 'background' }],
  };
}
