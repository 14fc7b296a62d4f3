import { marker } from '../../translation/marker';

export type Translate = (text: string) => string;

/** Seconds in words: "1 hour and 30 seconds". 0 and less give nothing. */
export function humanTime(seconds: number, translate: Translate): string {
  const parts: [number, string, string][] = [
    [Math.floor(seconds / 3600), marker('hour'), marker('hours')],
    [Math.floor((seconds % 3600) / 60), marker('minute'), marker('minutes')],
    [seconds % 60, marker('second'), marker('seconds')],
  ];
  return parts
    .filter(([count]) => count > 0)
    .map(([count, one, many]) => `${count} ${translate(count > 1 ? many : one)}`)
    .join(` ${translate('and')} `);
}

export type TimeUnit = 'seconds' | 'milliseconds';

/** What a time slider stands at. The words stay plural, also for 1. */
export function sliderTime(value: number, unit: TimeUnit, translate: Translate): string {
  if (value === 0) return translate('disabled');
  const total = unit === 'milliseconds' ? value / 1000 : value;
  const minutes = Math.floor(total / 60);
  const seconds = `${Math.round(total % 60)} ${translate('seconds')}`;
  return minutes > 0 ? `${minutes} ${translate('minutes')}, ${seconds}` : seconds;
}
