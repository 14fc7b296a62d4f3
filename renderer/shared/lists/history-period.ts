import { toWireDateTime } from '../records';
import { serverNow } from '../time';

const day = 86_400_000;

/**
 * What histories show at first: the last 30 days on the user's clock, by which the server reads them. On a desktop in another
 * zone the newest hours would be left out. The newest rows are in, also when the clocks differ a little.
 */
export function historyPeriod(): { 'filter[from]': string; 'filter[to]': string } {
  const now = serverNow().getTime();
  return {
    'filter[from]': toWireDateTime(new Date(now - 30 * day)),
    'filter[to]': toWireDateTime(new Date(now + 432_000)),
  };
}
