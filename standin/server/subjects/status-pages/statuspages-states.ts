import {
  CumulatedStatuspagegroupStatus as GroupStatus,
  type StatupagegroupViewRootResponse,
  type StatuspagegroupCell,
} from '../../../../renderer/status-pages/statuspagegroups/statuspagegroups.records';
import type {
  StatuspageDowntime,
  StatuspageItem,
  StatuspageItemType,
  StatuspageObjectKind,
  StatuspageView,
} from '../../../../renderer/status-pages/statuspages/statuspages.records';
import type { Call } from '../../rules/call';
import { formatTime } from '../../world/clock';
import type { Downtime } from '../../world/maintenance';
import type { Host, Service } from '../../world/records';
import { isMonitored } from '../../world/status';
import { byId } from '../../world/world';
import { membersOf, worstOf, type Members } from '../maps/members';
import { statuspageBook, type Statuspage, type Statuspagegroup } from './statuspages-samples';

interface Level {
  status: GroupStatus;
  colour: string;
}

const words: Record<GroupStatus, string> = {
  [GroupStatus.OPERATIONAL]: 'Operational',
  [GroupStatus.PERFORMANCE_ISSUES]: 'Performance issues',
  [GroupStatus.MAJOR_OUTAGE]: 'Major outage',
  [GroupStatus.UNKNOWN]: 'Unknown',
  [GroupStatus.NOT_IN_MONITORING]: 'Not in monitoring',
};

const icons: Record<GroupStatus, string> = {
  [GroupStatus.OPERATIONAL]: 'fa-solid fa-circle-check',
  [GroupStatus.PERFORMANCE_ISSUES]: 'fa-solid fa-circle-exclamation',
  [GroupStatus.MAJOR_OUTAGE]: 'fa-solid fa-triangle-exclamation',
  [GroupStatus.UNKNOWN]: 'fa-solid fa-circle-question',
  [GroupStatus.NOT_IN_MONITORING]: 'fa-solid fa-eye-slash',
};

const statusOfColour: Record<string, GroupStatus> = {
  up: GroupStatus.OPERATIONAL,
  ok: GroupStatus.OPERATIONAL,
  warning: GroupStatus.PERFORMANCE_ISSUES,
  down: GroupStatus.MAJOR_OUTAGE,
  critical: GroupStatus.MAJOR_OUTAGE,
  unreachable: GroupStatus.UNKNOWN,
  unknown: GroupStatus.UNKNOWN,
};

/** From the least worry to the greatest. */
const order = [
  GroupStatus.NOT_IN_MONITORING,
  GroupStatus.OPERATIONAL,
  GroupStatus.UNKNOWN,
  GroupStatus.PERFORMANCE_ISSUES,
  GroupStatus.MAJOR_OUTAGE,
];

const worst = (all: readonly GroupStatus[]): GroupStatus =>
  all.reduce(
    (found, status) => (order.indexOf(status) > order.indexOf(found) ? status : found),
    GroupStatus.NOT_IN_MONITORING,
  );

const isProblem = (status: GroupStatus): boolean =>
  status !== GroupStatus.OPERATIONAL && status !== GroupStatus.NOT_IN_MONITORING;

function levelOf({ world }: Call, { hosts, services }: Members): Level {
  const monitored = { hosts: hosts.filter(isMonitored), services: services.filter(isMonitored) };
  if (monitored.hosts.length + monitored.services.length === 0)
    return { status: GroupStatus.NOT_IN_MONITORING, colour: 'not-monitored' };
  const colour = worstOf(world, monitored);
  return { status: statusOfColour[colour] ?? GroupStatus.UNKNOWN, colour };
}

/** A page counts what isn't monitored as no problem. */
const colourId = ({ status }: Level): number => (status === GroupStatus.NOT_IN_MONITORING ? -1 : status);

const types: Record<StatuspageObjectKind, StatuspageItemType> = {
  hostgroups: 'hostgroup',
  servicegroups: 'servicegroup',
  hosts: 'host',
  services: 'service',
};

function nameOf({ world }: Call, type: StatuspageItemType, id: number): string {
  if (type === 'host') return world.host(id)?.name ?? '';
  if (type === 'service') return world.service(id)?.name ?? '';
  return byId(type === 'hostgroup' ? world.hostgroups : world.servicegroups, id)?.container.name ?? '';
}

const objectsOf = ({ hosts, services }: Members): (Host | Service)[] => [...hosts, ...services];

const troubled = ({ world }: Call, members: Members): (Host | Service)[] =>
  objectsOf(members).filter((one) => isMonitored(one) && world.watch(one).current(world.clock.now()).state > 0);

function lastChange(call: Call, members: Members): string | null {
  const now = call.world.clock.now();
  const times = troubled(call, members).map((one) => call.world.watch(one).since(now));
  return times.length > 0 ? formatTime(Math.max(...times), call.user.timezone) : null;
}

/** Work on a host is planned for each of its services, too: readers see it once. */
function shownDowntimes({ user }: Call, page: Statuspage, downtimes: readonly Downtime[]): StatuspageDowntime[] {
  const works = new Map(downtimes.map((one) => [`${one.start} ${one.end} ${one.comment}`, one]));
  return [...works.values()].map(({ author, start, end, comment }) => ({
    authorName: author,
    scheduledStartTime: formatTime(start, user.timezone),
    scheduledEndTime: formatTime(end, user.timezone),
    commentData: page.show_downtime_comments ? comment : null,
  }));
}

function itemOf(call: Call, page: Statuspage, type: StatuspageItemType, id: number, alias: string): StatuspageItem {
  const { maintenance, clock } = call.world;
  const members = membersOf(call.world, [], type, id);
  const level = levelOf(call, members);
  const problems = troubled(call, members);
  const acknowledged = problems.flatMap((one) => maintenance.acknowledgement(one) ?? []);
  const soon = clock.now() + 10 * 86400;
  const planned = objectsOf(members).flatMap((one) => maintenance.plannedDowntimes(one));
  return {
    type,
    id,
    name: alias || nameOf(call, type, id),
    cumulatedColor: level.colour,
    cumulatedColorId: colourId(level),
    cumulatedStateName: words[level.status],
    lastStateChange: lastChange(call, members),
    acknowledgedProblemsText:
      acknowledged.length > 0 ? `${acknowledged.length} of ${problems.length} problems acknowledged` : null,
    acknowledgeData: acknowledged.map(({ author, time, comment }) => ({
      author_name: author,
      entry_time: formatTime(time, call.user.timezone),
      comment_data: page.show_acknowledgement_comments ? comment : null,
    })),
    downtimeData: shownDowntimes(
      call,
      page,
      objectsOf(members).flatMap((one) => maintenance.runningDowntime(one) ?? []),
    ),
    plannedDowntimeData: shownDowntimes(
      call,
      page,
      planned.filter(({ start }) => start < soon),
    ),
  };
}

export function pageView(call: Call, page: Statuspage): StatuspageView {
  const groups = new Map<string, StatuspageItem[]>([['', []]]);
  for (const kind of Object.keys(types) as StatuspageObjectKind[]) {
    // In what order somebody has chosen them isn't stored
    for (const { id, _joinData } of page[kind].toSorted((one, other) => one.id - other.id)) {
      const item = itemOf(call, page, types[kind], id, _joinData.display_alias);
      for (const tag of (_joinData.group_tags ?? '').split(',')) groups.set(tag, [...(groups.get(tag) ?? []), item]);
    }
  }
  const members = membersOf(call.world, [], 'statuspage', page.id);
  const level = levelOf(call, members);
  return {
    Statuspage: {
      statuspage: {
        name: page.name,
        description: page.description,
        cumulatedColor: level.colour,
        cumulatedColorId: colourId(level),
        cumulatedHumanStatus: words[level.status],
        cumulatedIcon: icons[level.status],
        lastStateChange: lastChange(call, members),
        showAcknowledgements: page.show_acknowledgements,
        showDowntimes: page.show_downtimes,
      },
      groupedItems: [...groups].filter(([, items]) => items.length > 0).map(([group, items]) => ({ group, items })),
    },
  };
}

const countOf = (all: readonly GroupStatus[], status: GroupStatus): number =>
  all.filter((one) => one === status).length;

export function groupView(call: Call, group: Statuspagegroup): StatupagegroupViewRootResponse {
  const { world } = call;
  const { pages } = statuspageBook(world);
  const stateOf = new Map(pages.map(({ id }) => [id, levelOf(call, membersOf(world, [], 'statuspage', id)).status]));
  const { statuspagegroup_collections: collections, statuspagegroup_categories: categories } = group;
  const pagesIn = (collection: number | undefined, category: number | undefined): Statuspage[] =>
    group.statuspages_memberships
      .filter((one) => Number(one.collection_id) === collection && Number(one.category_id) === category)
      .flatMap((one) => byId(pages, Number(one.statuspage_id)) ?? []);
  const statesIn = (collection: number | undefined, category: number | undefined): GroupStatus[] =>
    pagesIn(collection, category).map(({ id }) => stateOf.get(id) ?? GroupStatus.NOT_IN_MONITORING);
  const matrix = collections.map((collection) =>
    categories.map((category): StatuspagegroupCell => {
      const states = statesIn(collection.id, category.id);
      return {
        cumulatedState: worst(states),
        total_not_monitored: countOf(states, GroupStatus.NOT_IN_MONITORING),
        total_performance_issues: countOf(states, GroupStatus.PERFORMANCE_ISSUES),
        total_major_outage: countOf(states, GroupStatus.MAJOR_OUTAGE),
        total_unknown: countOf(states, GroupStatus.UNKNOWN),
      };
    }),
  );
  const problems = collections.flatMap((collection) =>
    categories.flatMap((category) =>
      pagesIn(collection.id, category.id).map(({ id, name }) => ({
        cumulatedState: stateOf.get(id) ?? GroupStatus.NOT_IN_MONITORING,
        statuspage: { statuspage: { id, name } },
        collection,
        category,
      })),
    ),
  );
  const { hosts, services } = membersOf(world, [], 'statuspagegroup', group.id);
  const monitored = { hosts: hosts.filter(isMonitored), services: services.filter(isMonitored) };
  return {
    statuspagegroup: {
      ...group,
      statuspagegroup_collections: collections.map((collection, row) => ({
        ...collection,
        cumulatedCollectionState: worst((matrix[row] ?? []).map(({ cumulatedState }) => cumulatedState)),
      })),
    },
    cumulatedStategroupState: worst(matrix.flat().map(({ cumulatedState }) => cumulatedState)),
    totalHosts: monitored.hosts.length,
    totalServices: monitored.services.length,
    worstHostState: levelOf(call, { hosts, services: [] }).status,
    worstServiceState: levelOf(call, { hosts: [], services }).status,
    matrix,
    problems: problems.filter(({ cumulatedState }) => isProblem(cumulatedState)),
  };
}
