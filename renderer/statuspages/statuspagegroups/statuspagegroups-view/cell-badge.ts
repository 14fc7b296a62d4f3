import { marker } from '../../../shared/translation/marker';
import { CumulatedStatuspagegroupStatus as Status, type StatuspagegroupCell } from '../statuspagegroups.records';
import { lookOfGroupState } from '../statuspagegroup-states';

export interface CellBadge {
  text: string;
  count: number;
}

/** How many status pages make the cell what it is; none where all is well, or where the server doesn't say. */
export function cellBadge(cell: StatuspagegroupCell): CellBadge | undefined {
  const affected = (count = 0): CellBadge | undefined =>
    count > 0 ? { text: marker('{0} affected'), count } : undefined;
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
