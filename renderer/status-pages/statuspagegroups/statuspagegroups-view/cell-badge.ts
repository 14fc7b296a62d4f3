import { marker } from '../../../shared/translation/marker';
import { CumulatedStatuspagegroupStatus as Status, type StatuspagegroupCell } from '../statuspagegroups.records';
import { lookOfGroupState } from '../statuspagegroup-states';

export interface CellBadge {
  /** Its sign alone tells where there is none. */
  text: string;
  count: number;
}

/** Marks a cell that needs a look, and tells how many status pages make it what it is, where the server says so. */
export function cellBadge(cell: StatuspagegroupCell): CellBadge | undefined {
  const affected = (count = 0): CellBadge => ({ text: count > 0 ? marker('{0} affected') : '', count });
  switch (lookOfGroupState(cell.cumulatedState).state) {
    case Status.PERFORMANCE_ISSUES:
      return affected(cell.total_performance_issues);
    case Status.MAJOR_OUTAGE:
      return affected(cell.total_major_outage);
    case Status.UNKNOWN:
      return affected(cell.total_unknown);
    case Status.NOT_IN_MONITORING:
      return cell.total_not_monitored > 0
        ? { text: marker('{0} not monitored'), count: cell.total_not_monitored }
        : undefined;
    default:
      return undefined;
  }
}

/** Nobody has placed a status page there. */
export const isEmptyCell = (cell: StatuspagegroupCell): boolean =>
  lookOfGroupState(cell.cumulatedState).state === Status.NOT_IN_MONITORING && !cell.total_not_monitored;
