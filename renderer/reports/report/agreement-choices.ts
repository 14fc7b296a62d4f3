import { marker } from '../../shared/translation/marker';

// What agreements and reports can be set to: English texts, by the value that a record holds

export const reportIntervals = [
  { key: 'YEAR', value: marker('Year') },
  { key: 'QUARTER', value: marker('Quarter') },
  { key: 'MONTH', value: marker('Month') },
  { key: 'WEEK', value: marker('Week') },
  { key: 'DAY', value: marker('Day') },
];

export const reportSendIntervals = [
  { key: 'NEVER', value: marker('never') },
  { key: 'YEAR', value: marker('yearly') },
  { key: 'QUARTER', value: marker('quarterly') },
  { key: 'MONTH', value: marker('monthly') },
  { key: 'WEEK', value: marker('weekly') },
  { key: 'DAY', value: marker('daily') },
];

export const checkStates = [
  { key: 0, value: marker('soft and hard state') },
  { key: 1, value: marker('only hard state') },
];
