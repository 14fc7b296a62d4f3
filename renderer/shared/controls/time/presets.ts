import { marker } from '../../translation/marker';

export interface Preset {
  value: number;
  /** On the button. */
  short: string;
  /** In its tooltip. */
  long: string;
}

export const intervalPresets: readonly Preset[] = [
  { value: 30, short: marker('30s'), long: marker('30 seconds') },
  { value: 60, short: marker('1m'), long: marker('1 minute') },
  { value: 120, short: marker('2m'), long: marker('2 minutes') },
  { value: 300, short: marker('5m'), long: marker('5 minutes') },
  { value: 600, short: marker('10m'), long: marker('10 minutes') },
  { value: 900, short: marker('15m'), long: marker('15 minutes') },
  { value: 1800, short: marker('30m'), long: marker('30 minutes') },
  { value: 2700, short: marker('45m'), long: marker('45 minutes') },
  { value: 3600, short: marker('1h'), long: marker('1 hour') },
  { value: 5400, short: marker('1.5h'), long: marker('1.5 hours') },
  { value: 7200, short: marker('2h'), long: marker('2 hours') },
  { value: 14400, short: marker('4h'), long: marker('4 hours') },
];

export const durationPresets: readonly Preset[] = [
  { value: 1, short: marker('1m'), long: marker('1 minute') },
  { value: 2, short: marker('2m'), long: marker('2 minutes') },
  { value: 5, short: marker('5m'), long: marker('5 minutes') },
  { value: 10, short: marker('10m'), long: marker('10 minutes') },
  { value: 15, short: marker('15m'), long: marker('15 minutes') },
  { value: 30, short: marker('30m'), long: marker('30 minutes') },
  { value: 45, short: marker('45m'), long: marker('45 minutes') },
  { value: 60, short: marker('1h'), long: marker('1 hour') },
  { value: 90, short: marker('1.5h'), long: marker('1.5 hours') },
  { value: 120, short: marker('2h'), long: marker('2 hours') },
  { value: 240, short: marker('4h'), long: marker('4 hours') },
  { value: 480, short: marker('8h'), long: marker('8 hours') },
];

export const attemptPresets: readonly Preset[] = Array.from({ length: 10 }, (_, index) => ({
  value: index + 1,
  short: String(index + 1),
  long: '',
}));

export interface RefreshRate {
  /** Seconds; 0 is off. */
  key: number;
  value: string;
}

export const refreshRates: readonly RefreshRate[] = [
  { key: 0, value: marker('Disabled') },
  { key: 5, value: marker('Refresh every 5s') },
  { key: 10, value: marker('Refresh every 10s') },
  { key: 30, value: marker('Refresh every 30s') },
  { key: 60, value: marker('Refresh every 1m') },
  { key: 120, value: marker('Refresh every 2m') },
  { key: 300, value: marker('Refresh every 5m') },
  { key: 900, value: marker('Refresh every 15m') },
];

/** The rate that is stored on this desktop, if it is one that can be chosen and not off. */
export function storedRate(stored: string | null): RefreshRate | undefined {
  const key = Number(stored ?? 0);
  return key > 1 ? refreshRates.find((rate) => rate.key === key) : undefined;
}
