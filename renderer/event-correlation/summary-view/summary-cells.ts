import type { EvcSummaryCell } from '../eventcorrelations.records';
import {
  Consideration,
  consideredState,
  countsOtherwise,
  disabledTitles,
  downtimeTitles,
  Look,
  lookOf,
  Score,
  scoreIn,
  titleFor,
} from '../tree/considered-state';
import { isScoreOperator, scoreSign } from '../tree/operators';

/** How the server writes that a real service is disabled, beside the numbers of its states. */
const disabledState = -2;

export interface ShownCell extends EvcSummaryCell {
  isReal: boolean;
  isDisabled: boolean;
  look: Look;
  name: string;
  /** Says that the service counts as another state than its own. */
  downtime: { look: Look; title: string } | undefined;
  disabledMark: { look: Look; title: string } | undefined;
  score: Score | undefined;
  label: string;
  isScore: boolean;
}

/** A cell as the table shows it. The first one of a row is a real service. */
export function shownCell(cell: EvcSummaryCell, isReal: boolean, settings: Consideration): ShownCell {
  const { stateForDisabledService: disabledAs, stateForDowntimedService: downtimedAs } = settings;
  const isDisabled = isReal ? cell.current_state === disabledState : Boolean(cell.disabled);
  const isMonitored = cell.current_state !== null && cell.current_state >= 0;
  const status = { state: cell.current_state, downtimeDepth: cell.scheduledDowntimeDepth, isDisabled };
  const considered = consideredState({ ...status, isDisabled: isDisabled || Boolean(cell.disabled) }, settings);
  const isScore = isScoreOperator(cell.operator);
  return {
    ...cell,
    isReal,
    isDisabled,
    isScore,
    look: isReal && isDisabled ? lookOf(disabledAs) : isDisabled ? 'not-monitored' : lookOf(cell.current_state),
    name: isReal ? `${cell.hostName ?? ''}/${cell.serviceName}` : cell.serviceName,
    downtime:
      isMonitored && countsOtherwise(status, settings)
        ? { look: lookOf(downtimedAs), title: titleFor(downtimeTitles, downtimedAs) }
        : undefined,
    disabledMark: isDisabled ? { look: lookOf(disabledAs), title: titleFor(disabledTitles, disabledAs) } : undefined,
    score: cell.isUsedInScoringOperator ? scoreIn(considered, cell) : undefined,
    label: isReal ? '' : isScore ? scoreSign : (cell.operator ?? ''),
  };
}
