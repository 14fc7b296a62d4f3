import type { Observable } from 'rxjs';
import { FilterField, ListAnswer, ListParameters, ListState } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';
import type { ObjectKind } from '../states';
import { historyStates, historyStatesField, historyStateType, stateTypesField } from '../history-filter';

export const periodFields: readonly FilterField[] = [
  { kind: 'moment', label: marker('From'), key: 'filter[from]' },
  { kind: 'moment', label: marker('To'), key: 'filter[to]' },
];

export interface HistoryListOptions<Row extends object, Answer extends ListAnswer> {
  kind: ObjectKind;
  /** The server's name for the rows, which its filters and sort keys begin with. */
  model: string;
  parameters: () => ListParameters;
  load: (parameters: ListParameters) => Observable<Answer>;
  rows: (answer: Answer) => readonly Row[];
  flags?: readonly (keyof Row)[];
  /** The rows know soft and hard states, and can be chosen by them. */
  hasStateTypes?: boolean;
}

/** The list of what has happened to hosts or services: filtered by period, states and, where known, soft and hard. */
export function historyList<Row extends object, Answer extends ListAnswer>({
  kind,
  model,
  parameters,
  load,
  rows,
  flags = [],
  hasStateTypes = false,
}: HistoryListOptions<Row, Answer>): ListState<Row, Answer> {
  return new ListState<Row, Answer>({
    parameters,
    load: ({ soft, hard, ...values }) =>
      load({
        ...values,
        [`filter[${model}.state][]`]: historyStates(kind, values[`filter[${model}.state][]`]),
        ...(hasStateTypes && { [`filter[${model}.state_type]`]: historyStateType({ soft, hard }) }),
      }),
    rows,
    flags,
    // A reset clears the states and leaves the types, as operators know it
    keptAtReset: ['soft', 'hard'],
  });
}

/** The boxes of such a list. Histories of care leave out the good state: nobody acknowledges that. */
export function historyFlags(
  kind: ObjectKind,
  model: string,
  { onlyProblems = false, hasStateTypes = false } = {},
): FilterField[] {
  return [historyStatesField(kind, model, onlyProblems), ...(hasStateTypes ? [stateTypesField] : [])];
}
