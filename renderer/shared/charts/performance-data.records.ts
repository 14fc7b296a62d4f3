/** Names the ranges of a metric's values from low to high: O is ok, W warning, C critical. */
export enum ThresholdOrder {
  O = 'O',
  W_O = 'W<O',
  C_W_O = 'C<W<O',
  O_W = 'O<W',
  O_W_C = 'O<W<C',
  C_W_O_W_C = 'C<W<O<W<C',
  O_W_C_W_O = 'O<W<C<W<O',
}

export interface ThresholdLimits {
  low: number | null;
  high: number | null;
}

export interface PerfdataSetup {
  scale: { min: number | null; max: number | null; type: ThresholdOrder };
  metric: { value: number | null; unit: string; name: string };
  warn: ThresholdLimits;
  crit: ThresholdLimits;
}

export interface PerfdataDatasource {
  name: string;
  /** The metric's key, where it differs from the name. */
  metric?: string;
  unit: string;
  /** The setup's bounds count only where these are not null. */
  min: number | null;
  max: number | null;
  setup: PerfdataSetup;
}

export interface PerfdataSeries {
  datasource: PerfdataDatasource;
  /** Times (Unix seconds, or ISO 8601 where asked for) with their values. */
  data: Record<string, number | null>;
}

export interface PerfdataAnswer {
  performance_data?: PerfdataSeries[];
}
