import { computed } from '@angular/core';
import type { Observable } from 'rxjs';
import { FilterField, ListParameters, ListState } from '../lists';
import type { QueryParameters } from '../requests';
import { marker } from '../translation/marker';
import type { ChangelogAnswer, ChangelogEntry } from './changelog.records';

const actionKey = 'filter[Changelogs.action][]';
const modelKey = 'filter[Changelogs.model][]';

/** The others are blue. */
const actionDots: Readonly<Record<string, string>> = { add: 'bg-success', edit: 'bg-warning', delete: 'bg-danger' };

const actionLabels: Readonly<Record<string, string>> = {
  add: marker('Add'),
  edit: marker('Edit'),
  copy: marker('Copy'),
  delete: marker('Delete'),
  activate: marker('Activate'),
  deactivate: marker('Deactivate'),
  export: marker('Export'),
  import: marker('Import'),
  synchronization: marker('Synchronization'),
};

export interface ChangelogListOptions {
  parameters: () => ListParameters;
  load: (parameters: QueryParameters) => Observable<ChangelogAnswer>;
  /** What can be chosen, in the order in which it is sent. All boxes are ticked at first. */
  actions: readonly string[];
  models?: Readonly<Record<string, string>>;
  /** With a box that ticks or clears all of them. */
  selectsAllModels?: boolean;
  /** Filters of the screen's own, behind the period. */
  filterFields?: () => readonly FilterField[];
}

/** Make it in a screen's field initialiser; `vtx-changelog-page` shows it. */
export function changelogList({
  parameters,
  load,
  actions,
  models = {},
  selectsAllModels = false,
  filterFields = () => [],
}: ChangelogListOptions) {
  const modelNames = Object.keys(models);
  const inOrder = (names: readonly string[], ticked: unknown): string[] =>
    names.filter((name) => Array.isArray(ticked) && ticked.includes(name));
  return {
    list: new ListState<ChangelogEntry, ChangelogAnswer>({
      parameters: () => ({
        ...parameters(),
        [actionKey]: [...actions],
        ...(modelNames.length > 0 && { [modelKey]: modelNames }),
      }),
      // These lists have one order, and the server knows no other
      load: ({ sort: _sort, direction: _direction, ...values }) =>
        load({
          ...values,
          [actionKey]: inOrder(actions, values[actionKey]),
          ...(modelNames.length > 0 && { [modelKey]: inOrder(modelNames, values[modelKey]) }),
        }),
      rows: ({ all_changes }) => all_changes,
    }),
    filterFields: computed((): FilterField[] => [
      { kind: 'moment', label: marker('From'), key: 'filter[from]' },
      { kind: 'moment', label: marker('To'), key: 'filter[to]' },
      ...filterFields(),
      {
        kind: 'flags',
        label: marker('Actions'),
        flags: actions.map((action) => ({
          key: actionKey,
          member: action,
          label: actionLabels[action] ?? action,
          dot: actionDots[action] ?? 'bg-primary',
        })),
      },
      ...(modelNames.length > 0
        ? [
            {
              kind: 'flags' as const,
              label: marker('Objects'),
              selectAll: selectsAllModels,
              flags: modelNames.map((name) => ({ key: modelKey, member: name, label: models[name]! })),
            },
          ]
        : []),
    ]),
  };
}
