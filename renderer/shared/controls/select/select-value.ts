import { type ListedEntry, plain } from './listed-entries';
import { namedEntry } from './named-entry';

export interface SelectKind {
  /** A list of values in place of one. */
  readonly multiple: boolean;
  /** The options come in groups. */
  readonly grouped: boolean;
}

/** What there is to choose from. */
export interface Offer {
  readonly entries: readonly ListedEntry[];
  /** They are on their way, or what decides on them is. */
  readonly isLoading: boolean;
  /** Those that are there can be of another choice, such as the former container. */
  readonly isOutdated: boolean;
  /** A name that was typed elsewhere just before may bring others, once it is found. */
  readonly isUndecided: boolean;
  readonly hasFailed: boolean;
  /** Something else has to be chosen first. */
  readonly lacksChoice: boolean;
  /** Where the server searches: what it has found by something else than the name. */
  readonly finds?: ((option: object, text: string) => boolean) | undefined;
}

/** A name that somebody has typed and taken for chosen, with the key that did it. */
export interface TypedName {
  readonly text: string;
  readonly key: string;
}

/** All that a select knows. `select-rules.ts` says how it changes. */
export interface SelectValue {
  readonly kind: SelectKind;
  /** As the form writes it: one value, or a list. */
  readonly chosen: unknown;
  /** New options have decided on the choice. The form hears of it a moment later, and holds this until then. */
  readonly unheard?: { readonly held: unknown; readonly missing: unknown } | undefined;
  readonly offer: Offer;
  /** Nobody can change it now. */
  readonly isLocked: boolean;
  readonly isOpen: boolean;
  /** What was typed to find something. It stays for the next time, since the options go on to fit it. */
  readonly text: string;
  /** The text is marked: it was typed for a choice before, and the next name takes its place. */
  readonly isSpent: boolean;
  /** The entry that somebody has gone to, by its value. */
  readonly reached?: unknown;
  /** The last one that was pressed. */
  readonly pressed?: { readonly value: unknown; readonly time: number } | undefined;
  /** Names that were typed while the options were on their way, one after the other: the first is being looked for. */
  readonly names: readonly TypedName[];
  /** One that could not be looked for, or wasn't found: what was chosen before stands in its place, and would be saved. */
  readonly missed?: string | undefined;
}

/** What the options have to fit. */
export const searchOf = ({ names, text }: SelectValue): string => names[0]?.text ?? text.trim();

/** What stands in its field. */
export const shownText = ({ isOpen, text }: SelectValue): string => (isOpen ? text : '');

const keysOf = (chosen: unknown): ReadonlySet<string> =>
  new Set([chosen].flat().flatMap((value) => (value === undefined || value === null ? [] : String(value))));

/** The server writes the same id once as a number and once as a text. */
export function chosenIn({ chosen }: SelectValue): (entry: ListedEntry) => boolean {
  const keys = keysOf(chosen);
  return (entry) => keys.has(String(entry.value));
}

/** In the order of choosing. What has no name is no option here, or isn't there yet. */
export function chosenEntries({ chosen, offer }: SelectValue): ListedEntry[] {
  const keys = keysOf(chosen);
  if (keys.size === 0) return [];
  const entries = new Map(
    offer.entries.filter(({ value }) => keys.has(String(value))).map((entry) => [String(entry.value), entry]),
  );
  return [...keys].flatMap((key) => entries.get(key) ?? []);
}

/**
 * The entries that fit a text. What is chosen among those of the former container would be gone with those of the new one: until they
 * are there, only what is chosen is offered.
 */
export function foundBy(value: SelectValue, text: string): readonly ListedEntry[] {
  const { entries, isLoading, isOutdated, finds } = value.offer;
  const offered = isLoading && isOutdated ? entries.filter(chosenIn(value)) : entries;
  const name = text.trim();
  const plainName = plain(name);
  if (name === '') return offered;
  return offered.filter(({ option, plainLabel }) => plainLabel.includes(plainName) || finds?.(option, name));
}

export const found = (value: SelectValue): readonly ListedEntry[] => foundBy(value, value.text);

export const entryMeant = (value: SelectValue, { key, text }: TypedName): ListedEntry | undefined =>
  namedEntry(foundBy(value, text), text, { key, multiple: value.kind.multiple, isChosen: chosenIn(value) });

/** The one that Enter takes: where nobody has gone to another, what the text means. */
export const markedEntry = (value: SelectValue): ListedEntry | undefined =>
  (value.reached !== undefined && found(value).find((entry) => entry.value === value.reached)) ||
  entryMeant(value, { key: 'Enter', text: value.text });

/** Somebody has typed it just now. Blanks alone are no name: the first one opens the options, and a second one comes easily. */
export const isTyped = ({ isOpen, isSpent, text }: SelectValue): boolean => isOpen && !isSpent && text.trim() !== '';

/**
 * Whether what is listed tells what the text means. Until the server has searched, "srv-1" can find "srv-10" or "SRV-1" alone, since
 * no other one is listed, and "Ping" that of one host.
 */
export function isKnown(value: SelectValue): boolean {
  const { hasFailed, isLoading, isOutdated, isUndecided } = value.offer;
  const name = value.text.trim();
  const isListed = !value.kind.grouped && found(value).filter(({ label }) => label === name).length === 1;
  // Another container's "24x7" is another one
  return !isUndecided && ((isListed && !isOutdated) || (value.names.length === 0 && !isLoading && !hasFailed));
}

/** What was typed can be taken now, or given up. */
export const isAnswered = ({ names, offer }: SelectValue): boolean =>
  names.length > 0 && !offer.isLoading && !offer.isUndecided;
