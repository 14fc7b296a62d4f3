import { historyPeriod, type ListParameters } from '../lists';

const common = (): ListParameters => ({
  angular: true,
  scroll: true,
  page: 1,
  // The server's order is the only one
  sort: '',
  direction: 'desc',
  ...historyPeriod(),
  'filter[ShowServices]': 0,
});

/** The first parameters of a change log: of everything, or of one object. */
export const ChangelogListParams = {
  all: (): ListParameters => ({ ...common(), 'filter[Changelogs.name]': '' }),
  entity: common,
};
