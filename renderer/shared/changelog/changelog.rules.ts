import type { ListParameters } from '../lists';
import { toWireDateTime } from '../records';
import { serverNow } from '../time';

const day = 86_400_000;

const common = (now: number): ListParameters => ({
  angular: true,
  scroll: true,
  page: 1,
  // The server's order is the only one
  sort: '',
  direction: 'desc',
  'filter[from]': toWireDateTime(new Date(now - 30 * day)),
  'filter[to]': toWireDateTime(new Date(now + 432_000)),
  'filter[ShowServices]': 0,
});

/** The first parameters of a change log: of everything, or of one object. The server reads times on the user's clock. */
export const ChangelogListParams = {
  all: (now = serverNow().getTime()): ListParameters => ({ ...common(now), 'filter[Changelogs.name]': '' }),
  entity: (now = serverNow().getTime()): ListParameters => common(now),
};
