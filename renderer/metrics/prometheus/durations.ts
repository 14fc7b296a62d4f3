import type { Option } from '../../shared/records';
import { marker } from '../../shared/translation/marker';

type Translate = (text: string) => string;

const units: Readonly<Record<string, number>> = { s: 1, m: 60, h: 3600, d: 86_400 };
const words: readonly [number, string, string][] = [
  [86_400, marker('day'), marker('days')],
  [3600, marker('hour'), marker('hours')],
  [60, marker('minute'), marker('minutes')],
  [1, marker('second'), marker('seconds')],
];

/** "90s" is "1 minute 30 seconds". */
function inWords(duration: string, translate: Translate): string {
  let seconds = parseInt(duration, 10) * units[duration.at(-1)!]!;
  const parts: string[] = [];
  for (const [length, one, many] of words) {
    const count = Math.floor(seconds / length);
    if (count > 0) parts.push(`${count} ${translate(count > 1 ? many : one)}`);
    seconds %= length;
  }
  return parts.join(' ');
}

const choices = (durations: string, translate: Translate): readonly Option<string>[] =>
  durations.split(' ').map((key) => ({ key, value: inWords(key, translate) }));

/** How often Prometheus asks an exporter, and how long it waits. */
export const intervals = choices('15s 30s 1m 90s 2m 5m 10m 30m 1h', (text) => text);

/** For how long a bound must be crossed before a service changes its state. */
export const longerThanValues = (translate: Translate): readonly Option<string>[] =>
  choices('5s 10s 15s 30s 1m 90s 2m 3m 4m 5m 10m 15m 20m 25m 30m 40m 50m 1h 90m 2h 3h 4h 5h 6h 12h 1d', translate);
