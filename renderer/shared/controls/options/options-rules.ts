import { type Entry, type Key, keyOf, optionsIn, withChosen, withKeysOfModel } from './entries';
import { fieldOf, isDecided, lacksChosen, type OptionsKind, type OptionsValue } from './options-value';

/** What can happen to a select's options. `chosen` is what the select holds at that moment. */
export interface OptionHappenings {
  /** Another container, say, is chosen, or none. */
  decided: { readonly decisive: unknown; readonly chosen: readonly Key[] };
  /** They are wanted anew, since something else has changed, or for the first time. */
  wanted: void;
  /** The form around the select goes on to another record. */
  begun: readonly Key[];
  /** The form has what was left in it at another visit. */
  resumed: void;
  /** Something can be chosen that came from elsewhere, such as a link, and nobody has its name. */
  nameless: readonly Key[];
  typed: string;
  /** Whoever typed has paused. */
  rested: void;
  /** They have to fit another text now, or something else in the screen has changed what a search finds. */
  searched: string;
  /** The question that was due goes out. */
  asked: readonly Key[];
  answered: { readonly answer: readonly Entry[]; readonly chosen: readonly Key[] };
  refused: void;
  /** The form has heard what these have left of a choice. */
  heard: readonly Entry[];
  /** The screen knows that there are none. */
  emptied: void;
}

const together = (...keys: readonly (readonly Key[])[]): Key[] => [...new Set(keys.flat())];

const due = (value: OptionsValue): OptionsValue => (isDecided(value) ? { ...value, step: 'due' } : value);

/** What was typed was meant for other options. */
const anew = (value: OptionsValue): OptionsValue =>
  due({ ...value, isAnew: true, begun: value.begun + 1, text: '', typed: undefined });

/** A list that was empty stays the same one: a new one takes away what is chosen, also beforehand. */
const emptied = (value: OptionsValue, isGivenUp: boolean): OptionsValue => {
  const isNew = isGivenUp || value.entries.length > 0;
  const now: OptionsValue = { ...value, step: 'at rest', isAnew: true };
  return isNew ? { ...now, entries: [], isUnheard: true } : now;
};

const searched = (value: OptionsValue, text: string): OptionsValue => due({ ...value, text, typed: undefined });

type Rules = {
  readonly [Name in keyof OptionHappenings]: (value: OptionsValue, detail: OptionHappenings[Name]) => OptionsValue;
};

const rules: Rules = {
  decided: (value, { decisive, chosen }) => {
    if (!value.kind.isDependent) return value;
    const isAnother = Boolean(value.decisive);
    const former = isAnother ? together(value.question?.named ?? [], chosen) : value.former;
    // Also what is chosen before any container is: the first one may not have it, either
    const isDoubtful = decisive ? isAnother : chosen.length + former.length > 0;
    const now: OptionsValue = { ...value, decisive, former, doubt: isDoubtful ? 'another choice' : value.doubt };
    return anew(decisive ? now : emptied(now, isAnother));
  },
  wanted: (value) => due({ ...value, isAnew: true }),
  begun: (value, chosen) => {
    const { question, step, text } = value;
    // The answer to a search has only what was typed, and one for what was chosen before may lack what is chosen now
    const isFitting = text === '' && chosen.every((key) => question?.named.includes(key));
    if (!question || !isDecided(value) || (step === 'asked' && isFitting)) return value;
    return anew({ ...value, former: [] });
  },
  resumed: (value) => ({ ...value, doubt: value.doubt ?? 'another visit' }),
  nameless: (value, chosen) =>
    value.question && value.kind.searches && lacksChosen(value, chosen, value.entries) ? due(value) : value,
  // What was asked last isn't asked again, unless it has failed
  typed: (value, text) => ({ ...value, typed: text === value.text && value.step !== 'failed' ? undefined : text }),
  rested: (value) => (value.typed === undefined ? value : searched(value, value.typed)),
  searched,
  asked: (value, chosen) => ({
    ...value,
    step: 'asked',
    question: { decisive: value.decisive, text: value.text, named: together(chosen, value.former) },
  }),
  answered: (value, { answer, chosen }) => {
    const { isAnew, kind, question } = value;
    const field = fieldOf(value, answer);
    const options = withKeysOfModel(answer, field, chosen, kind.keyType);
    // Chosen since the question: it would be gone, though the server has it
    if (kind.searches && isAnew && lacksChosen(value, chosen, options)) return due(value);
    const named = new Set(question!.named.map(String));
    const found = optionsIn(options).filter((option) => !named.has(String(keyOf(option, field))));
    const entries = isAnew ? options : withChosen(options, value.entries, field, chosen);
    return {
      ...value,
      step: 'at rest',
      entries,
      answered: { question: question!, found: new Set(found) },
      isAnew: false,
      isUnheard: isAnew || value.isUnheard,
    };
  },
  refused: (value) => ({ ...value, step: 'failed' }),
  heard: (value, entries) =>
    value.entries === entries
      ? // While another list is on its way, that one decides on the choice
        { ...value, isUnheard: false, doubt: value.isAnew ? value.doubt : undefined }
      : value,
  emptied: (value) => emptied(value, false),
};

export const optionsOfKind = (kind: OptionsKind): OptionsValue => ({
  kind,
  decisive: undefined,
  begun: 0,
  text: '',
  step: 'at rest',
  entries: [],
  former: [],
  isAnew: true,
  isUnheard: false,
});

/** What is known of the options after something has happened to them. */
export const optionsAfter = <Name extends keyof OptionHappenings>(
  value: OptionsValue,
  name: Name,
  detail: OptionHappenings[Name],
): OptionsValue => rules[name](value, detail);
