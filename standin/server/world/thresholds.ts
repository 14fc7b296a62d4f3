/** Names of the ranges of a metric from low values to high ones: O ok, W warning, C critical. */
export type ThresholdOrder = 'O' | 'W<O' | 'C<W<O' | 'O<W' | 'O<W<C' | 'C<W<O<W<C' | 'O<W<C<W<O';

export interface Metric {
  name: string;
  unit: string;
  order: ThresholdOrder;
  min: number;
  max: number;
  /** The bounds between the order's ranges, rising: one less than it has letters. */
  bounds: number[];
  /** Whole numbers only. */
  whole?: boolean;
}

export interface Bounds {
  low: number | null;
  high: number | null;
}

/** Which of `warn` and `crit` holds which bound differs from order to order. */
export function thresholdsOf({ order, bounds }: Metric): { warn: Bounds; crit: Bounds } {
  const [first = null, second = null, third = null, fourth = null] = bounds;
  const none = { low: null, high: null };
  switch (order) {
    case 'O':
      return { warn: none, crit: none };
    case 'W<O':
      return { warn: { low: first, high: null }, crit: none };
    case 'C<W<O':
      return { warn: { low: second, high: null }, crit: { low: first, high: null } };
    case 'O<W':
      return { warn: { low: null, high: first }, crit: none };
    case 'O<W<C':
      return { warn: { low: first, high: null }, crit: { low: second, high: null } };
    case 'C<W<O<W<C':
      return { warn: { low: second, high: third }, crit: { low: first, high: fourth } };
    case 'O<W<C<W<O':
      return { warn: { low: first, high: fourth }, crit: { low: second, high: third } };
  }
}

/** The value range in which the metric has the state; the ok range when the order has no such state. */
export function rangeOf(metric: Metric, state: number, upper: boolean): [number, number] {
  const letters = metric.order.split('<');
  const wanted = state === 2 ? 'C' : state === 1 ? 'W' : 'O';
  const edges = [metric.min, ...metric.bounds, metric.max];
  const index = upper ? letters.lastIndexOf(wanted) : letters.indexOf(wanted);
  const place = index >= 0 ? index : letters.indexOf('O');
  return [edges[place] ?? metric.min, edges[place + 1] ?? metric.max];
}

const range = (low: number | null, high: number | null): string =>
  low !== null && high !== null ? `${low}:${high}` : low !== null ? `${low}:` : high !== null ? String(high) : '';

/** The warning and critical parts of a plugin's performance data text. */
export function pluginThresholds(metric: Metric): [string, string] {
  const { warn, crit } = thresholdsOf(metric);
  if (metric.order === 'O<W<C') return [String(warn.low), String(crit.low)];
  const inside = metric.order === 'O<W<C<W<O' ? '@' : '';
  const texts: [string, string] = [range(warn.low, warn.high), range(crit.low, crit.high)];
  return [texts[0] && inside + texts[0], texts[1] && inside + texts[1]];
}
