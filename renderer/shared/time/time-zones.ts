import type { Option } from '../records';

/** For a select. The one that is stored stays among them, also when this desktop calls it by another name. */
export const timeZoneOptions = (stored?: string | null): Option<string>[] =>
  [...new Set([...Intl.supportedValuesOf('timeZone'), 'UTC', stored || 'UTC'])]
    .sort()
    .map((zone) => ({ key: zone, value: zone }));
