/*
 * Derives measured values and plugin texts from a service's state at a moment, without storing
 * any. The state picks a range, smooth curves seeded by the service and metric pick a point in it,
 * and the output and performance texts both ask valueAt, so they show the same numbers for the
 * same time.
 */
import type { PerfdataSetup } from '../../../renderer/shared/charts/performance-data.records';
import { checks, type Check } from './checks';
import { curve } from './random';
import type { Host, Service } from './records';
import { pluginThresholds, rangeOf, thresholdsOf, type Metric } from './thresholds';
import type { World } from './world';

/**
 * Small values keep two decimals and others one: 7.346 becomes 7.35 and 73.46 becomes 73.5.
 */
const digits = (value: number, { whole }: Metric): number =>
  whole ? Math.round(value) : Number(value.toFixed(value < 10 ? 2 : 1));

/** The metric's value at a moment. It lies in the range of the service's state, so charts and states agree. */
export function valueAt(world: World, service: Service, metric: Metric, place: number, time: number): number {
  const state = world.watch(service).current(time).state;
  const seed = `${service.uuid}/${metric.name}`;
  // Only the first metric follows the state; the others stay in the range for state 0. The last
  // argument uses a fixed time, so it is constant for a service.
  const [low, high] = rangeOf(metric, place === 0 ? state : 0, curve(service.uuid, 0) > 0.4);
  // One swing a day, shifted by a fixed amount for each metric so that they don't all peak
  // together.
  const wave = 0.5 + 0.5 * Math.sin((time / 86400) * 2 * Math.PI + curve(seed, 7) * 6);
  // The weights keep this between 0.15 and 0.9, away from the edges of the range: from 0 to 100,
  // values lie between 15 and 90.
  const part = 0.15 + 0.45 * curve(seed, time, 5400) + 0.15 * curve(seed, time, 400) + 0.15 * wave;
  return digits(low + (high - low) * part, metric);
}

export function metricsOf(world: World, service: Service): Metric[] {
  return checks[world.checkOf(service)].metrics;
}

/** The record with which charts, gauges and map items draw one metric. */
export function perfdataSetup(metric: Metric, value: number): PerfdataSetup {
  const { warn, crit } = thresholdsOf(metric);
  return {
    metric: { value, unit: metric.unit, name: metric.name },
    scale: { min: metric.min, max: metric.max, type: metric.order as PerfdataSetup['scale']['type'] },
    warn,
    crit,
  };
}

export function perfdataText(world: World, service: Service, time: number): string {
  return metricsOf(world, service)
    .map((metric, place) => {
      const [warn, crit] = pluginThresholds(metric);
      // Names with a space, colon or slash need quotes to stay one label in the performance data.
      const name = /[ :/]/.test(metric.name) ? `'${metric.name}'` : metric.name;
      return `${name}=${valueAt(world, service, metric, place, time)}${metric.unit};${warn};${crit};${metric.min};${metric.max}`;
    })
    .join(' ');
}

export function serviceOutput(world: World, service: Service, time: number): string {
  const change = world.watch(service).current(time);
  // A text set by the change itself wins, even an empty one.
  if (change.output !== undefined) return change.output;
  const check: Check = checks[world.checkOf(service)];
  const text =
    check.texts[change.state] ?? (change.state === 3 ? 'UNKNOWN - No answer within 10 seconds' : check.texts[0]);
  // "{0}" stands for the value of the first metric. A number without a metric is replaced by
  // nothing.
  return text.replace(/\{(\d)\}/g, (_, place: string) => {
    const metric = check.metrics[Number(place)];
    return metric ? String(valueAt(world, service, metric, Number(place), time)) : '';
  });
}

export function hostOutput(world: World, host: Host, time: number): string {
  const change = world.watch(host).current(time);
  if (change.output !== undefined) return change.output;
  if (change.state === 1) return `CRITICAL - ${host.address}: Host unreachable @ ${host.address}. rta nan, lost 100%`;
  if (change.state === 2) return 'CRITICAL - Parent host does not answer';
  // The round trip time moves between 0.2 and 12.2 ms.
  return `OK - ${host.address}: rta ${(0.2 + 12 * curve(host.uuid, time)).toFixed(3)}ms, lost 0%`;
}
