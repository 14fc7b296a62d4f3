import type { Flag, FlagsField } from '../shared/lists';
import { hostKind, ObjectKind } from './states';
import { marker } from '../shared/translation/marker';

// What the lists of past states filter by. Their boxes stand in the filter by the names below.

/** The server's name for a state in its histories: there a host that is up has recovered. */
const sentName = (kind: ObjectKind, name: string): string => (kind === hostKind && name === 'up' ? 'recovery' : name);

export const historyStatesField = (kind: ObjectKind): FlagsField => ({
  kind: 'flags',
  label: marker('States'),
  flags: kind.states.map(({ name, label }): Flag => ({
    key: sentName(kind, name),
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

type Ticked = Readonly<Record<string, unknown>>;

/** The ticked states, in the order of their numbers. */
export const historyStates = (kind: ObjectKind, ticked: Ticked): string[] =>
  kind.states.map(({ name }) => sentName(kind, name)).filter((name) => ticked[name]);

/** Both or neither mean all. */
export const historyStateType = ({ soft, hard }: Ticked): '' | '0' | '1' => {
  if (Boolean(soft) === Boolean(hard)) return '';
  return hard ? '1' : '0';
};
