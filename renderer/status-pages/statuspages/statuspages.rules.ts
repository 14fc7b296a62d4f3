import type { ListParameters } from '../../shared/lists';
import type { QueryParameters } from '../../shared/requests';

export interface StatuspageListParameters extends ListParameters {
  is_public: boolean;
  not_public: boolean;
}

export const StatuspageListParams = (): StatuspageListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Statuspages.name',
  page: 1,
  direction: 'asc',
  'filter[Statuspages.id][]': [],
  'filter[Statuspages.name]': '',
  'filter[Statuspages.description]': '',
  is_public: false,
  not_public: false,
});

/** The server knows one filter for both boxes: with both or none of them, it lets every page through. */
export function statuspageQuery({ is_public, not_public, ...others }: StatuspageListParameters): QueryParameters {
  return { ...others, 'filter[Statuspages.public]': is_public === not_public ? null : is_public };
}

/** What a page says yes or no to. */
export const statuspageFlags = [
  'public',
  'show_downtimes',
  'show_downtime_comments',
  'show_acknowledgements',
  'show_acknowledgement_comments',
] as const;
