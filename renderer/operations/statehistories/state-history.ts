import type { Observable } from 'rxjs';
import { CheckHistory, resultHistory } from '../../monitoring/check-history/check-history';
import type { ObjectKind } from '../../monitoring/states';
import type { ListParameters } from '../../shared/lists';
import { valuesOf } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import type { StatehistoryAnswer } from './statehistories.records';
import { StatehistoryListParams, statehistoryModel } from './statehistories.rules';

/** When an object changed its state, and into which. */
export const stateHistory = (
  kind: ObjectKind,
  load: (parameters: ListParameters) => Observable<StatehistoryAnswer>,
): CheckHistory =>
  resultHistory({
    kind,
    model: statehistoryModel(kind),
    time: 'state_time',
    subheading: marker('state history'),
    icon: 'fa-solid fa-clock-rotate-left',
    hasExecution: false,
    parameters: () => StatehistoryListParams(kind),
    load,
    rows: ({ all_statehistories }) =>
      valuesOf(all_statehistories).flatMap(({ StatehistoryHost, StatehistoryService }) => {
        const change = StatehistoryHost ?? StatehistoryService;
        return change ? [{ ...change, start_time: change.state_time }] : [];
      }),
  });
