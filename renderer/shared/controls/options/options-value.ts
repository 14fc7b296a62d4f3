import type { Entry, Key, KeyType } from './entries';

/** What is asked of the server. */
export interface OptionsQuestion {
  /** What decides on the options, such as the chosen container; without it there are none. */
  readonly decisive: unknown;
  readonly text: string;
  /** What is chosen, and what was under another container: of a hundred thousand, the server lists these with each answer. */
  readonly named: readonly Key[];
}

/** All that is known of a select's options. `options-rules.ts` says how it changes. */
export interface OptionsValue {
  /** The server searches for what is typed; else the select looks through what it has. */
  readonly searches: boolean;
  /** The select's `optionValue`. */
  readonly optionValue?: string | undefined;
  readonly keyType?: KeyType | undefined;

  readonly decisive: unknown;
  /** What they have to fit. */
  readonly text: string;
  /** The next text, while somebody is typing it. */
  readonly typed?: string | undefined;
  /** How often the options have become others, for which nothing was typed yet. */
  readonly begun: number;
  /** Chosen under other containers: whoever comes back to one of these has it again. */
  readonly former: readonly Key[];

  /** How far the newest question has come; at rest, it is answered, or there is none. */
  readonly step: 'asked' | 'at rest' | 'due' | 'failed';
  readonly question?: OptionsQuestion | undefined;
  readonly entries: readonly Entry[];
  /** The question that brought them, and what was found for its text, whatever the names. */
  readonly answered?: { readonly question: OptionsQuestion; readonly found: ReadonlySet<object> } | undefined;

  /** The next answer is a new list, which takes away what it doesn't have of a choice. An answer to a search takes away nothing. */
  readonly isAnew: boolean;
  /** A new list is there, and the form doesn't know yet what that leaves of a choice. */
  readonly isUnheard: boolean;
  /** Why what is chosen may not be of this container: another one was chosen, or it was left in the form on another visit. */
  readonly doubt?: 'another choice' | 'another visit' | undefined;
}

/** Nobody has asked yet. */
export const unasked = {
  text: '',
  begun: 0,
  former: [],
  step: 'at rest',
  entries: [],
  isAnew: true,
  isUnheard: false,
} as const;

/** Those that are listed are of another choice, such as the former container. */
export const isOutdated = ({ answered, decisive }: OptionsValue): boolean =>
  answered !== undefined && answered.question.decisive !== decisive;
