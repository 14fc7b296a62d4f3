import { isWorse, ThresholdRange, ThresholdState } from '../../shared/charts/threshold-ranges';

const number = (value: number): string => String(Number(value.toPrecision(6)));

/** "≤ 20", "20 – 30", "> 30": a limit belongs to the worse of its two sides. */
export function rangeLabels(ranges: readonly ThresholdRange[]): { state: ThresholdState; label: string }[] {
  return ranges.map((range, index) => {
    const { state, from, to } = range;
    if (from === -Infinity) return { state, label: `${isWorse(range, ranges[index + 1]) ? '≤' : '<'} ${number(to)}` };
    if (to === Infinity) return { state, label: `${isWorse(range, ranges[index - 1]) ? '≥' : '>'} ${number(from)}` };
    return { state, label: `${number(from)} – ${number(to)}` };
  });
}
