import { EventcorrelationOperators, EvcThresholds, ScoredState } from '../eventcorrelations.records';
import { marker } from '../../shared/translation/marker';

const { AND, OR, EQ, MIN, SCORESCLALARGREATER, SCORESCLALARLESSER, SCORERANGEINCLUSIVE, SCORERANGEEXCLUSIVE } =
  EventcorrelationOperators;

/** In the order in which they are offered. */
export const operators: readonly { key: EventcorrelationOperators; value: string }[] = [
  { key: AND, value: marker('AND') },
  { key: OR, value: marker('OR') },
  { key: EQ, value: marker('EQUAL') },
  { key: MIN, value: marker('MIN') },
  { key: SCORESCLALARGREATER, value: marker('SCORE scalar >= (greater-or-equal)') },
  { key: SCORESCLALARLESSER, value: marker('SCORE scalar <= (lesser-or-equal)') },
  {
    key: SCORERANGEINCLUSIVE,
    value: marker('SCORE Range Inclusive (≥ 10 and ≤ 20 - inside the range of 10 to 20)'),
  },
  {
    key: SCORERANGEEXCLUSIVE,
    value: marker('SCORE Range Exclusive (< 10 or > 20 - outside the range of 10 to 20)'),
  },
];

const rangeOperators: readonly unknown[] = [SCORERANGEINCLUSIVE, SCORERANGEEXCLUSIVE];
const scoreOperators: readonly unknown[] = [SCORESCLALARGREATER, SCORESCLALARLESSER, ...rangeOperators];

export const isScoreOperator = (operator: unknown): boolean => scoreOperators.includes(operator);
export const isRangeOperator = (operator: unknown): boolean => rangeOperators.includes(operator);

export interface ParsedOperator {
  operator: EventcorrelationOperators | null;
  /** How many, for MIN. */
  modifier: number;
}

/** A stored operator is its name and, for MIN, a number: "min2", "MIN 2" and "min:2" all say the same. */
export function getParsedOperator(text: string | null | undefined): ParsedOperator {
  const name = /[a-z]+/i.exec(text ?? '')?.[0].toLowerCase();
  const operator = operators.find(({ key }) => key === name)?.key ?? null;
  return { operator, modifier: operator === MIN ? Number(/\d+/.exec(text ?? '')?.[0] ?? 0) : 0 };
}

/** The text to store. What means the same as before goes back as it came, and another number keeps the old form. */
export function getOperatorString(
  operator: EventcorrelationOperators | null,
  modifier: number | null,
  former?: string | null,
): string | null {
  if (operator === null) return former ?? null;
  const wanted = operator === MIN ? Math.trunc(modifier ?? 0) : 0;
  const parsed = getParsedOperator(former);
  if (former && parsed.operator === operator) {
    if (parsed.modifier === wanted) return former;
    if (/\d/.test(former)) return former.replace(/\d+/, String(wanted));
  }
  return operator === MIN ? `${MIN}${wanted}` : operator;
}

export const scoredStates: readonly ScoredState[] = ['warning', 'critical', 'unknown'];

/** What an operator says in the drawing; scores only say that they are some. */
export const scoreSign = '⚖️';

export const thresholdsOf = (item: Partial<EvcThresholds>): EvcThresholds => ({
  operator_warning_min: item.operator_warning_min ?? null,
  operator_warning_max: item.operator_warning_max ?? null,
  operator_critical_min: item.operator_critical_min ?? null,
  operator_critical_max: item.operator_critical_max ?? null,
  operator_unknown_min: item.operator_unknown_min ?? null,
  operator_unknown_max: item.operator_unknown_max ?? null,
});
