import { type Entry, type Key, keyOf, type KeyType, optionsIn, valueFieldOf } from './entries';

/** What never changes about the options of a select. */
export interface OptionsKind {
  /** Another choice decides on them, as a rule that of a container: there are none without it. */
  readonly isDependent: boolean;
  /** The server searches for what is typed; else the select looks through what it has. */
  readonly searches: boolean;
  /** The select's `optionValue`. */
  readonly optionValue?: string | undefined;
  readonly keyType?: KeyType | undefined;
}

/** What the server is asked. */
export interface OptionsQuestion {
  readonly decisive: unknown;
  readonly text: string;
  /** Who is chosen, and who was under another container: of a hundred thousand, the server lists these with each answer. */
  readonly named: readonly Key[];
}

interface Answered {
  readonly question: OptionsQuestion;
  /** What the server has found for the text, whatever its names. */
  readonly found: ReadonlySet<object>;
}

/** All that is known of a select's options. `options-rules.ts` says how it changes. */
export interface OptionsValue {
  readonly kind: OptionsKind;
  /** What decides on them, such as the chosen container. */
  readonly decisive: unknown;
  /** How often they have become others, such as those of another container: what was typed before is forgotten then. */
  readonly begun: number;
  /** What they have to fit. */
  readonly text: string;
  /** The same as it is being typed, until its user rests. */
  readonly typed?: string | undefined;
  /** A question is due, it is on its way, or brought nothing. */
  readonly step: 'asked' | 'at rest' | 'due' | 'failed';
  /** The last one. */
  readonly question?: OptionsQuestion | undefined;
  /** What there is to choose from. */
  readonly entries: readonly Entry[];
  /** The last question that brought some. */
  readonly answered?: Answered | undefined;
  /** Chosen under another container: whoever comes back to that one has it again. */
  readonly former: readonly Key[];
  /** The next answer is a new list, and what is chosen goes if it isn't there. Of a search nobody expects that. */
  readonly isAnew: boolean;
  /** A new list is there, and the select has still to tell the form what that leaves of a choice. */
  readonly isUnheard: boolean;
  /** Why nobody knows whether what is chosen is of this container: that was changed, or the choice is left from another visit. */
  readonly doubt?: 'another choice' | 'another visit' | undefined;
}

export const isDecided = ({ decisive, kind }: OptionsValue): boolean => !kind.isDependent || Boolean(decisive);

export const fieldOf = (value: OptionsValue, answer: readonly Entry[] = []): string =>
  value.kind.optionValue ?? valueFieldOf([...answer, ...value.entries]);

/** Those that are listed are of another choice, such as the former container. */
export const isOutdated = ({ answered, decisive }: OptionsValue): boolean =>
  answered !== undefined && answered.question.decisive !== decisive;

/** Something is chosen that neither the last question has named nor these options hold. */
export function lacksChosen(value: OptionsValue, chosen: readonly Key[], options: readonly Entry[]): boolean {
  const field = fieldOf(value, options);
  const known = new Set(value.question?.named.map(String));
  const unnamed = chosen.filter((key) => !known.has(String(key)));
  if (unnamed.length === 0) return false;
  const offered = new Set(optionsIn(options).map((option) => String(keyOf(option, field))));
  return unnamed.some((key) => !offered.has(String(key)));
}

/** Whether this key would be listed by now, if it were still there. Of thousands a server lists a part. */
export const covers = ({ answered, kind }: OptionsValue, key: unknown): boolean =>
  answered !== undefined && (!kind.searches || answered.question.named.map(String).includes(String(key)));

/** The server has found it for this text. */
export const finds = ({ answered }: OptionsValue, option: object, text: string): boolean =>
  answered?.question.text === text && answered.found.has(option);
