import { type Entry, type Key, keyOf, optionsIn, valueFieldOf, withChosen, withKeysOfModel } from './entries';
import type { OptionsValue } from './options-value';

/** What can happen to a select's options, with what has to be known of it. */
export interface OptionHappenings {
  /** Another container, say, is chosen, or none. */
  decided: unknown;
  /** They are wanted for the first time, or anew, since something else has changed. */
  wanted: void;
  /** The form around the select goes on to another record. */
  begun: void;
  /** The form has what was left in it on another visit. */
  resumed: void;
  /** What is chosen can come from elsewhere, such as a link, and have no name. */
  linked: void;
  typed: string;
  /** Whoever typed has paused. */
  rested: void;
  /** They have to fit this text at once. */
  searched: string;
  /** The question that was due goes out. */
  asked: void;
  answered: readonly Entry[];
  refused: void;
  /** The form knows what these have left of a choice. */
  heard: readonly Entry[];
  /** The screen knows that there are none. */
  emptied: void;
}

const together = (...keys: readonly (readonly Key[])[]): Key[] => [...new Set(keys.flat())];

/** Without a container, there is nothing to ask for. */
const due = (value: OptionsValue): OptionsValue => (value.decisive ? { ...value, step: 'due' } : value);

const searched = (value: OptionsValue, text: string): OptionsValue => due({ ...value, text, typed: undefined });

/** What was typed was meant for other options. */
const anew = (value: OptionsValue): OptionsValue => searched({ ...value, isAnew: true, begun: value.begun + 1 }, '');

/** A list that was empty stays the same one: a new one would take away what is chosen beforehand. */
function emptied(value: OptionsValue, isGivenUp = value.entries.length > 0): OptionsValue {
  const now: OptionsValue = { ...value, step: 'at rest', isAnew: true };
  return isGivenUp ? { ...now, entries: [], isUnheard: true } : now;
}

const fieldOf = (value: OptionsValue, answer: readonly Entry[] = []): string =>
  value.optionValue ?? valueFieldOf([...answer, ...value.entries]);

/** Something is chosen that neither the newest question has named nor these options hold. */
function lacksChosen(value: OptionsValue, chosen: readonly Key[], options: readonly Entry[]): boolean {
  const field = fieldOf(value, options);
  const known = new Set(
    [...(value.question?.named ?? []), ...optionsIn(options).map((option) => keyOf(option, field))].map(String),
  );
  return chosen.some((key) => !known.has(String(key)));
}

type Rules = {
  readonly [Name in keyof OptionHappenings]: (
    value: OptionsValue,
    detail: OptionHappenings[Name],
    chosen: readonly Key[],
  ) => OptionsValue;
};

const rules: Rules = {
  decided: (value, decisive, chosen) => {
    const isAnother = Boolean(value.decisive);
    const former = isAnother ? together(value.question?.named ?? [], chosen) : value.former;
    // Also what is chosen before any container is: the first one may not have it, either
    const isDoubtful = decisive ? isAnother : chosen.length + former.length > 0;
    const now: OptionsValue = { ...value, decisive, former, doubt: isDoubtful ? 'another choice' : value.doubt };
    return anew(decisive ? now : emptied(now, isAnother));
  },
  wanted: (value) => due({ ...value, isAnew: true }),
  begun: (value, _, chosen) => {
    const { decisive, question, step, text } = value;
    // The answer to a search has only what was typed, and one for what was chosen before may lack what is chosen now
    const isFitting = text === '' && chosen.every((key) => question?.named.includes(key));
    return !question || !decisive || (step === 'asked' && isFitting) ? value : anew({ ...value, former: [] });
  },
  resumed: (value, _, chosen) => ({ ...value, former: chosen, doubt: value.doubt ?? 'another visit' }),
  linked: (value, _, chosen) =>
    value.question && value.searches && lacksChosen(value, chosen, value.entries) ? due(value) : value,
  typed: (value, text) => {
    if (!value.searches || !value.decisive) return value;
    // What was asked last isn't asked again, unless it has failed
    return { ...value, typed: text === value.text && value.step !== 'failed' ? undefined : text };
  },
  rested: (value) => (value.typed === undefined ? value : searched(value, value.typed)),
  searched,
  asked: (value, _, chosen) => {
    const { decisive, former, text } = value;
    return { ...value, step: 'asked', question: { decisive, text, named: together(chosen, former) } };
  },
  answered: (value, answer, chosen) => {
    const { isAnew, keyType } = value;
    const question = value.question!;
    const field = fieldOf(value, answer);
    const options = withKeysOfModel(answer, field, chosen, keyType);
    // Chosen since the question: it would be gone, though the server has it
    if (value.searches && isAnew && lacksChosen(value, chosen, options)) return due(value);
    const named = new Set(question.named.map(String));
    const found = new Set(optionsIn(options).filter((option) => !named.has(String(keyOf(option, field)))));
    const entries = isAnew ? options : withChosen(options, value.entries, field, chosen);
    const isUnheard = isAnew || value.isUnheard;
    return { ...value, step: 'at rest', entries, answered: { question, found }, isAnew: false, isUnheard };
  },
  refused: (value) => ({ ...value, step: 'failed' }),
  heard: (value, entries) => {
    if (value.entries !== entries) return value;
    // While another list is on its way, that one decides on the choice
    return { ...value, isUnheard: false, doubt: value.isAnew ? value.doubt : undefined };
  },
  emptied: (value) => emptied(value),
};

/** What is known of the options after something has happened, with this chosen. */
export const optionsAfter = <Name extends keyof OptionHappenings>(
  value: OptionsValue,
  name: Name,
  detail: OptionHappenings[Name],
  chosen: readonly Key[],
): OptionsValue => rules[name](value, detail, chosen);
