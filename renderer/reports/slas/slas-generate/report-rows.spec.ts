import { expect, it } from 'vitest';
import type { Evaluation, ReportedHost, SlaLog } from '../slas.records';
import { reportRows } from './report-rows';

/** The server's own verdict, which counts unless services stand for themselves. */
const log = (achieved: number, passed: boolean) =>
  ({
    outages: [],
    last_log_entry: { minimal_availability_percent: 99, determined_availability_percent: achieved, passed },
  }) as unknown as SlaLog;
const service = (id: number, sla_log: SlaLog) => ({ service: { id, servicename: `Service ${id}` }, sla_log });
const hosts: ReportedHost[] = [
  {
    host: { id: 1, name: 'web01' },
    sla_log: log(100, true),
    services: [service(7, log(99, false)), service(8, log(98.9, true))],
  },
  { host: { id: 2, name: 'db01' }, sla_log: log(98, false) },
];

it.each<[Evaluation, string[]]>([
  [1, ['web01 true', 'Service 7 false', 'Service 8 true', 'db01 false']],
  [2, ['web01 true', 'Service 7 false', 'Service 8 true', 'db01 false']],
  [3, ['web01 undefined', 'Service 7 true', 'Service 8 false', 'db01 undefined']],
])('evaluation %i shows %j', (evaluation, rows) => {
  expect(reportRows(hosts, evaluation).map(({ name, figures }) => `${name} ${figures?.passed}`)).toEqual(rows);
});
