import type { FilterValues, ListParameters } from '../../shared/lists';
import { toWireDateTime } from '../../shared/records';
import type { QueryParameters } from '../../shared/requests';

export const eventTypes = ['login', 'user_delete', 'user_password_change'] as const;

const day = 86_400_000;

export function EventlogListParams(): ListParameters {
  const now = Date.now();
  return {
    angular: true,
    scroll: true,
    sort: 'Eventlogs.id',
    page: 1,
    direction: 'desc',
    'types[]': [...eventTypes],
    'filter[name]': '',
    'filter[user_email]': '',
    'filter[from]': toWireDateTime(new Date(now - 120 * day)),
    'filter[to]': toWireDateTime(new Date(now + 5 * day)),
  };
}

/** The ticked types under both of the server's names, in a fixed order; none mean all. */
export function eventQuery(parameters: FilterValues): QueryParameters {
  const ticked = parameters['types[]'] as readonly string[];
  const types = eventTypes.filter((type) => ticked.includes(type));
  const sent = types.length > 0 ? types : eventTypes;
  return { ...(parameters as QueryParameters), 'types[]': [...sent], 'filter[Eventlogs.type][]': [...sent] };
}
