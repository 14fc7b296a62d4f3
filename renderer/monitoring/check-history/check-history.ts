import { signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { Column, FilterField, FilterValues, ListParameters, ListState } from '../../shared/lists';
import { hostKind, ObjectKind } from '../states';
import { marker } from '../../shared/translation/marker';
import { historyStates, historyStatesField, historyStateType, stateTypesField } from '../history-filter';
import {
  CheckListAnswer,
  checkModel,
  CheckResult,
  checkResultsOf,
  HostcheckListParams,
  ServicecheckListParams,
} from './check-history.records';

export interface CheckHistory {
  kind: ObjectKind;
  list: ListState<CheckResult, CheckListAnswer>;
  columns: readonly Column[];
  filterFields: readonly FilterField[];
}

/** The columns that "soft" and "hard" keep their ticks for, also when the filter is reset. */
const keptFlags = ({ soft, hard }: FilterValues): FilterValues => ({ soft, hard });

/** The list of an object's check results. Make it in a screen's field initialiser; `vtx-check-history` shows it. */
export function checkHistory(
  kind: ObjectKind,
  load: (parameters: ListParameters) => Observable<CheckListAnswer>,
): CheckHistory {
  const model = checkModel(kind);
  const parameters = kind === hostKind ? HostcheckListParams : ServicecheckListParams;
  const typed = [`filter[${model}.output]`, 'filter[from]', 'filter[to]'];
  const typedStart = (): FilterValues => {
    const fresh = parameters();
    return Object.fromEntries(typed.map((key) => [key, fresh[key]]));
  };
  const filter = signal<FilterValues>(typedStart());
  const rowIds = new WeakMap<CheckResult, number>();
  let rowCount = 0;
  const list = new ListState<CheckResult, CheckListAnswer>({
    parameters,
    filter,
    resetFilter: () => filter.update((values) => ({ ...typedStart(), ...keptFlags(values) })),
    load: (values) =>
      load({
        ...values,
        ...Object.fromEntries(typed.map((key) => [key, filter()[key] as string])),
        [`filter[${model}.state][]`]: historyStates(kind, filter()),
        [`filter[${model}.state_type]`]: historyStateType(filter()),
      }),
    rows: checkResultsOf,
    // Results have no id of their own
    rowId: (row) => {
      if (!rowIds.has(row)) rowIds.set(row, ++rowCount);
      return rowIds.get(row);
    },
  });
  const column = (name: string, heading: string, width: number, more: Partial<Column> = {}): Column => ({
    key: name,
    heading,
    sort: `${model}.${name}`,
    width,
    ...more,
  });
  return {
    kind,
    list,
    columns: [
      column('state', marker('State'), 4),
      column('start_time', marker('Date'), 10),
      column('execution_time', marker('Execution time'), 9, {
        align: 'end',
        help: marker('Time in seconds required by the plugin to collect the status information'),
      }),
      column('current_check_attempt', marker('Check attempt'), 8, { align: 'end' }),
      column('is_hardstate', marker('State type'), 6.5),
      column('output', kind === hostKind ? marker('Host output') : marker('Service output'), 14, { grow: 2 }),
      ...(kind === hostKind ? [] : [column('perfdata', marker('Performance data'), 11, { grow: 1 })]),
    ],
    filterFields: [
      { kind: 'moment', label: marker('From'), key: 'filter[from]' },
      { kind: 'moment', label: marker('To'), key: 'filter[to]' },
      {
        kind: 'text',
        label: marker('Output'),
        placeholder: marker('Filter by output'),
        key: `filter[${model}.output]`,
      },
      historyStatesField(kind),
      stateTypesField,
    ],
  };
}
