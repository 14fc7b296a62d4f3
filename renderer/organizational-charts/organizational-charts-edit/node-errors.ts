import type { FieldErrors } from '../../shared/requests';
import type { ChartId } from '../organizationalcharts.records';

const key = 'organizational_chart_nodes';

export function errorsOfNodes(errors: FieldErrors | null): FieldErrors {
  const nodes = errors?.[key];
  return typeof nodes === 'object' ? nodes : {};
}

/** The server names a refused node by its place in what was sent: here it is known by its id, wherever it stands. */
export function byNodeId(errors: FieldErrors, sent: readonly { id: ChartId }[]): FieldErrors {
  if (!errors[key]) return errors;
  const entries = Object.entries(errorsOfNodes(errors));
  return { ...errors, [key]: Object.fromEntries(entries.map(([place, of]) => [sent[Number(place)]?.id ?? place, of])) };
}

export function withoutErrorsOf(errors: FieldErrors | null, node: ChartId): FieldErrors | null {
  if (!errors?.[key]) return errors;
  const { [String(node)]: _gone, ...others } = errorsOfNodes(errors);
  return { ...errors, [key]: others };
}
