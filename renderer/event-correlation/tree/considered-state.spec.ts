import { expect, it } from 'vitest';
import { consideredState, countsOtherwise, scoreIn } from './considered-state';

const scores = { score_warning: 3, score_critical: 7, score_unknown: null };

it.each([
  // state, depth, disabled, state for downtimes, state for disabled ones: considered, its score, marked as in a downtime
  [1, 0, false, 2, 3, 1, 3, false],
  [1, 1, false, 2, 3, 2, 7, true],
  [1, 1, false, 0, 3, 0, 0, true],
  [1, 1, false, -1, 3, 1, 3, false],
  [1, 1, false, 1, 3, 1, 3, false],
  [1, 1, true, 0, 2, 2, 7, false],
  [undefined, 0, true, 0, 1, 1, 3, false],
  [undefined, 0, false, 0, 1, undefined, undefined, false],
])(
  'a service in state %s with %s downtimes, disabled %s, under %s and %s counts as %s',
  (state, downtimeDepth, isDisabled, downtimed, disabled, considered, score, isMarked) => {
    const service = { state, downtimeDepth, isDisabled };
    const settings = { stateForDowntimedService: downtimed, stateForDisabledService: disabled };
    expect(consideredState(service, settings)).toBe(considered);
    expect(scoreIn(considered, scores)?.value).toBe(score);
    expect(countsOtherwise(service, settings)).toBe(isMarked);
  },
);
