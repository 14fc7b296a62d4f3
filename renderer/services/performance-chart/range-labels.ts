import { ThresholdRange, ThresholdState } from '../../shared/charts/threshold-ranges';

const number = (value: number): string => String(Number(value.toPrecision(6)));

/** "< 20", "20 – 30", "≥ 30" */
export const rangeLabels = (ranges: readonly ThresholdRange[]): { state: ThresholdState; label: string }[] =>
  ranges.map(({ state, from, to }) => {
    if (from === -Infinity) return { state, label: `< ${number(to)}` };
    return { state, label: to === Infinity ? `≥ ${number(from)}` : `${number(from)} – ${number(to)}` };
  });
