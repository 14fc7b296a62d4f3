import { marker } from '../../shared/translation/marker';

/** A colour class of the timeline's items with what it means. */
type Entry = readonly [colour: string, label: string];

const events: readonly Entry[] = [
  ['text-primary', marker('Downtime')],
  ['txt-ack', marker('Acknowledged')],
  ['txt-notification', marker('Notification')],
  ['txt-timerange', marker('Check period')],
];
const cancelled: readonly Entry[] = [['txt-downtime-cancelled', marker('Downtime cancelled')]];

export const timelineLegends: Record<'host' | 'service', readonly (readonly Entry[])[]> = {
  host: [
    [
      ['up-soft', marker('Up soft')],
      ['down-soft', marker('Down soft')],
      ['unreachable-soft', marker('Unreachable soft')],
    ],
    [
      ['up', marker('Up hard')],
      ['down', marker('Down hard')],
      ['unreachable', marker('Unreachable hard')],
    ],
    events,
    cancelled,
  ],
  service: [
    [
      ['ok-soft', marker('Ok soft')],
      ['warning-soft', marker('Warning soft')],
      ['critical-soft', marker('Critical soft')],
      ['unknown-soft', marker('Unknown soft')],
    ],
    [
      ['ok', marker('Ok hard')],
      ['warning', marker('Warning hard')],
      ['critical', marker('Critical hard')],
      ['unknown', marker('Unknown hard')],
    ],
    events,
    cancelled,
  ],
};
