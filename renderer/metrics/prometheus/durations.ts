import { timeParts } from '../../shared/controls/time/human-time';
import type { Option } from '../../shared/records';
import { englishText } from '../../shared/translation/fill-placeholders';
import type { Translate } from '../../shared/translation/translator.service';

const units: Readonly<Record<string, number>> = { s: 1, m: 60, h: 3600, d: 86_400 };

/** "90s" is "1 minute 30 seconds". */
const inWords = (duration: string, translate: Translate): string =>
  timeParts(parseInt(duration, 10) * units[duration.at(-1)!]!, translate).join(' ');

const choices = (durations: string, translate: Translate): readonly Option<string>[] =>
  durations.split(' ').map((key) => ({ key, value: inWords(key, translate) }));

/** How often Prometheus asks an exporter, and how long it waits: in English only. */
export const intervals = choices('15s 30s 1m 90s 2m 5m 10m 30m 1h', englishText);

/** For how long a bound must be crossed before a service changes its state. */
export const longerThanValues = (translate: Translate): readonly Option<string>[] =>
  choices('5s 10s 15s 30s 1m 90s 2m 3m 4m 5m 10m 15m 20m 25m 30m 40m 50m 1h 90m 2h 3h 4h 5h 6h 12h 1d', translate);
