import type { ListParameters } from '../../shared/lists';
import type { QueryParameters } from '../../shared/requests';
import { marker } from '../../shared/translation/marker';
import type { AutoreportRecord } from './autoreports.records';

export const AutoreportListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Autoreports.name',
  page: 1,
  direction: 'asc',
  'filter[Autoreports.name]': '',
  'filter[Autoreports.description]': '',
});

export const AutoreportCalendarParams = (containerId = 0): QueryParameters => ({
  angular: true,
  containerId,
  'filter[Calendar.name]': '',
});

export const EmptyAutoreportPost = (): { Autoreport: AutoreportRecord } => ({
  Autoreport: {
    container_id: 0,
    name: '',
    description: null,
    use_start_time: 0,
    report_start_date: null,
    timeperiod_id: null,
    report_interval: null,
    report_send_interval: null,
    min_availability_percent: true,
    min_availability: null,
    max_number_of_outages: null,
    show_time: '0',
    check_hard_state: 0,
    consider_downtimes: 0,
    consider_holidays: 0,
    calendar_id: null,
    users: { _ids: [] },
  },
});

/** English texts, by the value that the record holds. */
export const graphUnits = [
  { key: '0', value: marker('in %') },
  { key: '1', value: marker('in h') },
];

const decimals = new Intl.NumberFormat(undefined, { minimumFractionDigits: 3, maximumFractionDigits: 3 });

/** 99.5 as 99.500, and nothing for nothing. */
export const threeDecimals = (value: number | string | null | undefined): string =>
  value === null || value === undefined || value === '' ? '' : decimals.format(Number(value));
