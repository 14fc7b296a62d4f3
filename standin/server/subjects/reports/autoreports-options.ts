import type { AutoreportOption } from '../../../../renderer/reports/autoreports/autoreports.records';

/** The options of a line as one mask; the third bit is the alias of a host and the graph of a service. */
export const joinedOptions = ({ percent, minute, allfailures }: AutoreportOption, third: number): number =>
  Number(percent) + 2 * Number(minute) + 4 * Number(third) + 8 * Number(allfailures);
