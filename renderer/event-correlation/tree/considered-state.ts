import { marker } from '../../shared/translation/marker';
import type { EvcDisplay, EvcScores } from '../eventcorrelations.records';

export type Consideration = Pick<EvcDisplay, 'stateForDowntimedService' | 'stateForDisabledService'>;

export interface Considered {
  state: number | null | undefined;
  downtimeDepth: number | undefined;
  isDisabled: boolean;
}

/** The state that a service counts as. */
export function consideredState(
  { state, downtimeDepth = 0, isDisabled }: Considered,
  { stateForDowntimedService, stateForDisabledService }: Consideration,
): number | null | undefined {
  if (isDisabled) return stateForDisabledService;
  return downtimeDepth > 0 && stateForDowntimedService !== -1 ? stateForDowntimedService : state;
}

/** A service in a downtime that counts as another state than its own. */
export const countsOtherwise = (
  { state, downtimeDepth = 0, isDisabled }: Considered,
  { stateForDowntimedService }: Consideration,
): boolean => downtimeDepth > 0 && !isDisabled && ![-1, state].includes(stateForDowntimedService);

/** Part of class names, by a state's number. */
const looks = ['ok', 'warning', 'critical', 'unknown'] as const;
export type Look = (typeof looks)[number] | 'not-monitored';
export const lookOf = (state: number | null | undefined): Look => looks[state ?? -1] ?? 'not-monitored';

export interface Score {
  value: number | null | undefined;
  look: Look;
}

/** What a child adds to its parent's total as things are. */
export function scoreIn(state: number | null | undefined, scores: Partial<EvcScores>): Score | undefined {
  const look = lookOf(state);
  if (look === 'not-monitored') return undefined;
  return { look, value: look === 'ok' ? 0 : scores[`score_${look}`] };
}

export const downtimeTitles: readonly string[] = [
  marker('In Downtime, considered ok'),
  marker('In Downtime, considered warning'),
  marker('In Downtime, considered critical'),
  marker('In Downtime, considered unknown'),
];
export const disabledTitles: readonly string[] = [
  marker('Disabled, considered ok'),
  marker('Disabled, considered warning'),
  marker('Disabled, considered critical'),
  marker('Disabled, considered unknown'),
];
/** Without a state of its own it is an unknown one. */
export const titleFor = (titles: readonly string[], state: number): string => titles[state] ?? titles[3] ?? '';
