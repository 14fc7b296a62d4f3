import type { ScoredState } from '../eventcorrelations.records';

export const thresholdColours: Readonly<Record<ScoredState, string>> = {
  warning: '#DF8F1D',
  critical: '#C9302C',
  unknown: '#6b7785',
};

/** Where on the scale of totals the state results, in percent of the bar. */
export const coloredParts = (inclusive: boolean): readonly (readonly [from: number, to: number])[] =>
  inclusive ? [[26, 75]] : [[0, 25], [75, 100]]; // prettier-ignore

/** The arrow under a bound: a whole number needs less room above it. */
export const arrowEnd = (bound: number | null | undefined): number => (Number.isInteger(bound) ? 14 : 28);
