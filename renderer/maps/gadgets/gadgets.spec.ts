import { describe, expect, it } from 'vitest';
import { fillOf } from '../../monitoring/gauges/cylinder';
import { cylinderReading } from '../../monitoring/gauges/gauge-reading';
import type { PerfdataSeries } from '../../shared/charts/performance-data.records';
import type { MapPerfdata } from '../maps.records';
import { chosenMetric, fillSetup, noData } from './gadget-state';
import { chosenSeries } from './graph-plot';

const metric = (values: Partial<MapPerfdata>): MapPerfdata => ({
  ...{ metric: 'load', current: 0, unit: null, datasource: { setup: noData } },
  ...values,
});

describe('gadgets', () => {
  it.each([
    [{ current: 45, max: 100 }, 45],
    [{ current: '0.5', max: '1' }, 50],
    [{ current: 40, max: null, critical: 80 }, 50],
    [{ current: -3, max: 10 }, 0],
    [{ current: 40, max: '', critical: null }, 0],
  ])('fill a cylinder for %j', (values, percent) => {
    expect(Math.round(fillOf(cylinderReading(fillSetup(metric(values)))))).toBeCloseTo(percent, -1);
  });

  it('show the chosen metric, and the first one while it is gone', () => {
    const perfdata = { load1: metric({ current: 1 }), load5: metric({ current: 5 }) };
    expect(chosenMetric(perfdata, 'load5')?.[0]).toBe('load5');
    expect(chosenMetric(perfdata, 'load15')?.[0]).toBe('load1');
    expect(chosenMetric(undefined, null)).toBeUndefined();
  });

  it('draw the series of a key, a place or none', () => {
    const series = ['rta', 'pl'].map((key) => ({ datasource: { name: key, metric: key }, data: {} }) as PerfdataSeries);
    expect([null, 'pl', '1', 'gone'].map((chosen) => chosenSeries(series, chosen)?.datasource.name)).toEqual([
      ...['rta', 'pl', 'pl', undefined],
    ]);
  });
});
