import type { ListParameters } from '../../shared/lists';
import { isFlagSet } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { ResourceStatusesEnum, type NamedUser, type ResourceRow } from './resources.records';
import type { ScmSettings } from '../scm-settings/scm-settings.records';

export interface ResourceStatusLook {
  status: ResourceStatusesEnum;
  label: string;
  /** The class of a surface in its colour. */
  surface: string;
  icon: string;
}

/** By number. */
export const resourceStatuses: readonly ResourceStatusLook[] = [
  {
    status: ResourceStatusesEnum.UNCONFIRMED,
    label: marker('Unconfirmed'),
    surface: 'text-bg-primary',
    icon: 'fa-solid fa-question',
  },
  { status: ResourceStatusesEnum.OK, label: marker('Ok'), surface: 'bg-ok', icon: 'fa-solid fa-check' },
  { status: ResourceStatusesEnum.WARNING, label: marker('Warning'), surface: 'bg-warning', icon: 'fa-solid fa-bell' },
  {
    status: ResourceStatusesEnum.CRITICAL,
    label: marker('Critical'),
    surface: 'bg-critical',
    icon: 'fa-solid fa-exclamation',
  },
];

export const lookOf = (status: number | null): ResourceStatusLook =>
  resourceStatuses[status ?? 0] ?? resourceStatuses[0]!;

export const nameOf = ({ firstname, lastname }: NamedUser): string => `${firstname} ${lastname}`.trim();

export const ResourceListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Resources.name',
  page: 1,
  direction: 'asc',
  'filter[Resources.id][]': [],
  'filter[Resources.name]': '',
  'filter[Resources.description]': '',
  'filter[Resources.resourcegroup_id][]': [],
  'filter[status][]': [],
});

/** Newest first. */
export const ResourceStatusLogListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'ResourceStatusLog.id',
  page: 1,
  direction: 'desc',
});

/** The ticked members of a list, in their own order and not in that of the clicks. */
export const tickedOf = (members: readonly number[], ticked: unknown): number[] =>
  members.filter((member) => Array.isArray(ticked) && ticked.includes(member));

export const resourceStatusesFromFilter = (ticked: unknown): number[] =>
  tickedOf(
    resourceStatuses.map(({ status }) => status),
    ticked,
  );

export interface Hindrances {
  /** Somebody else is to report it. */
  isForeign: boolean;
  /** It has a status that still counts, and that must not be replaced. */
  isReported: boolean;
  /** The server will refuse a new status. */
  isLocked: boolean;
}

/** What stands against a new status for a resource, as far as the client can know. */
export function hindrances(
  { my_resource, is_expired }: ResourceRow,
  settings: Partial<ScmSettings> | undefined,
): Hindrances {
  const isReported = !is_expired && Number(settings?.allow_overwriting) !== 1;
  const isForeign = !my_resource;
  return {
    isForeign,
    isReported,
    isLocked: isReported || (isForeign && isFlagSet(settings?.require_user_assigment)),
  };
}
