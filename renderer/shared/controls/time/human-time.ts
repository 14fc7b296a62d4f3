import { marker } from '../../translation/marker';
import type { Translate } from '../../translation/translator.service';

const units: readonly [number, string][] = [
  [86_400, marker('{0} {0:day/days}')],
  [3600, marker('{0} {0:hour/hours}')],
  [60, marker('{0} {0:minute/minutes}')],
  [1, marker('{0} {0:second/seconds}')],
];

/** Seconds in words, unit by unit: "1 hour", "30 seconds". 0 and less give none. */
export function timeParts(seconds: number, translate: Translate, largest = 86_400): string[] {
  const parts: string[] = [];
  let rest = Math.max(0, seconds);
  for (const [length, text] of units.filter(([length]) => length <= largest)) {
    const count = length === 1 ? rest : Math.floor(rest / length);
    if (count > 0) parts.push(translate(text, { '0': count }));
    rest %= length;
  }
  return parts;
}

/** "1 hour and 30 seconds". */
export const humanTime = (seconds: number, translate: Translate): string =>
  timeParts(seconds, translate, 3600).join(` ${translate('and')} `);

export type TimeUnit = 'seconds' | 'milliseconds';

/** What a time slider stands at. The words stay plural, also for 1. */
export function sliderTime(value: number, unit: TimeUnit, translate: Translate): string {
  if (value === 0) return translate('disabled');
  const total = unit === 'milliseconds' ? value / 1000 : value;
  const minutes = Math.floor(total / 60);
  const seconds = translate(marker('{0} seconds'), { '0': Math.round(total % 60) });
  return minutes > 0 ? `${translate(marker('{0} minutes'), { '0': minutes })}, ${seconds}` : seconds;
}
