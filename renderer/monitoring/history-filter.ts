import type { Flag, FlagsField } from '../shared/lists';
import { marker } from '../shared/translation/marker';
import { hostKind, ObjectKind } from './states';

// What the lists of past states filter by.

/** The server's name for a state in its histories: there a host that is up has recovered. */
const sentName = (kind: ObjectKind, name: string): string => (kind === hostKind && name === 'up' ? 'recovery' : name);

export const historyStatesField = (kind: ObjectKind, model: string, onlyProblems: boolean): FlagsField => ({
  kind: 'flags',
  label: marker('States'),
  flags: kind.states.slice(onlyProblems ? 1 : 0).map(({ name, label }): Flag => ({
    key: `filter[${model}.state][]`,
    member: sentName(kind, name),
    label,
    dot: `bg-${name}`,
  })),
});

export const stateTypesField: FlagsField = {
  kind: 'flags',
  label: marker('State Types'),
  flags: [
    { key: 'soft', label: marker('Soft') },
    { key: 'hard', label: marker('Hard') },
  ],
};

/** The ticked states, in the order of their numbers and not of the clicks. */
export const historyStates = (kind: ObjectKind, ticked: unknown): string[] =>
  kind.states.map(({ name }) => sentName(kind, name)).filter((name) => Array.isArray(ticked) && ticked.includes(name));

/** Both or neither mean all. */
export const historyStateType = ({ soft, hard }: { soft?: unknown; hard?: unknown }): '' | '0' | '1' => {
  if (Boolean(soft) === Boolean(hard)) return '';
  return hard ? '1' : '0';
};
