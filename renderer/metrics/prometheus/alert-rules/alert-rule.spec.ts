import { describe, expect, it } from 'vitest';
import { englishText } from '../../../shared/translation/fill-placeholders';
import { longerThanValues } from '../durations';
import { AlertRuleOverview, AlertRuleService, PrometheusThresholdType } from '../prometheus.records';
import {
  afterThresholdType,
  createDefaultValidateService,
  editedService,
  formOf,
  queuedService,
  samplesOf,
  seriesName,
  validationOf,
} from './alert-rule';

const { scalar, range_inclusive } = PrometheusThresholdType;
const form = {
  ...createDefaultValidateService(),
  name: 'Load',
  servicetemplate_id: 4,
  promql: 'node_load1',
  unit: '',
  warning_min: 8,
  critical_min: 16,
};

describe('a service that follows a query', () => {
  it('names its host twice when it is new: as a text, and in its rule as a number', () => {
    const { host_id, name, servicetemplate_id, prometheus_alert_rule: rule } = queuedService(12, form);
    expect({ host_id, name, servicetemplate_id }).toEqual({ host_id: '12', name: 'Load', servicetemplate_id: 4 });
    expect(rule).toMatchObject({ host_id: 12, servicetemplate_id: 4, promql: 'node_load1', warning_min: 8 });
    expect(rule).not.toHaveProperty('name');
  });

  it('goes back to the server with all that the form does not know', () => {
    const stored: AlertRuleService = {
      id: 7,
      host_id: 12,
      name: 'Load',
      servicetemplate_id: 4,
      prometheus_alert_rule: { ...form, host_id: 12, created: 'yesterday', modified: 'today', service: { id: 7 } },
    };
    const edited = { ...formOf(stored), unit: 'x', warning_longer_as: '5m' };
    expect(edited).not.toHaveProperty('created');
    expect(editedService(stored, edited).prometheus_alert_rule).toMatchObject({ unit: 'x', created: 'yesterday' });
    expect(validationOf(stored, edited)).toMatchObject({
      id: 7,
      service_id: 7,
      host_id: 12,
      longer_as: '5m',
      warning_longer_as: '5m',
      created: 'yesterday',
    });
  });

  it.each([
    ['a new one loses its upper bounds to a single threshold', scalar, false, ['warning_max', 'critical_max']],
    ['a new one keeps them for a range', range_inclusive, false, []],
    ['a stored one keeps them', scalar, true, []],
  ])('%s', (_name, type, isStored, emptied) => {
    const change = afterThresholdType(type, isStored);
    expect([change.warning_operator, change.critical_operator]).toEqual(['', '']);
    expect(Object.keys(change).filter((key) => key.endsWith('_max'))).toEqual(emptied);
  });
});

it('names a series by its metric and its labels in order', () => {
  const metric = { mode: 'idle', __name__: 'cpu', core: '0' };
  expect(seriesName({ metric, value: [0, '1'] })).toBe('cpu{core="0", mode="idle"}');
});

it.each<[string, NonNullable<AlertRuleOverview['metricValue']>, string[]]>([
  ['series', { data: { result: [{ metric: {}, value: [9, '4'] }] } }, ['4']],
  ['a calculation', { data: { result: [9, '2'] } }, ['2']],
  [
    'a period',
    {
      data: {
        result: [
          {
            metric: {},
            values: [
              [8, '3'],
              [9, '5'],
            ],
          },
        ],
      },
    },
    ['5'],
  ],
  ['nothing', { data: {} }, []],
])('reads the present values of %s', (_name, answer, values) => {
  expect(samplesOf(answer).map(({ value }) => value[1])).toEqual(values);
});

it('tells durations in words', () => {
  const texts = longerThanValues(englishText).map(({ value }) => value);
  expect(texts).toHaveLength(26);
  expect(texts).toEqual(expect.arrayContaining(['5 seconds', '1 minute 30 seconds', '1 hour 30 minutes', '1 day']));
});
