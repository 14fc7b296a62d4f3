export interface MetricOption {
  key: string;
  value: string;
  unit?: string;
}

/** A service that is down reports no metrics: what already shows one of the same service keeps it. */
export const offeredMetrics = (
  reported: readonly MetricOption[],
  own: string | null | undefined,
  isOwnService: boolean,
): readonly MetricOption[] => (reported.length === 0 && own && isOwnService ? [{ key: own, value: own }] : reported);
