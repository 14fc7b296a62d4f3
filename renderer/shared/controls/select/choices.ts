/** One entry of a select: the control reads the fields that `optionValue` and `optionLabel` name, and `disabled`. */
export type SelectOption = object;

export interface OptionGroup {
  label?: string;
  value?: unknown;
  items: readonly SelectOption[];
}

export const fieldOf = (record: object, name: string): unknown => (record as Record<string, unknown>)[name];

/** The server writes "nothing" as 0, too, and that once as a number and once as a text. */
export const isChosen = (value: unknown): boolean =>
  value !== undefined && value !== null && value !== 0 && value !== '0' && value !== '';

/** The server writes the same id once as a number and once as a text: a chosen "5" must not go because the option is 5. */
export const byText = (values: readonly unknown[]): ReadonlyMap<string, unknown> =>
  new Map(values.map((value) => [String(value), value]));

/**
 * What new options leave of a choice: 0 of a value that is no option any more, of a list those that still are, each once and in
 * the order of the options. Undefined where nothing was chosen.
 */
export function leftByOptions(chosen: unknown, optionValues: readonly unknown[]): unknown {
  const options = byText(optionValues);
  if (!Array.isArray(chosen)) return isChosen(chosen) ? (options.has(String(chosen)) ? chosen : 0) : undefined;
  const values = byText(chosen);
  return [...options.keys()].filter((text) => values.has(text)).map((text) => values.get(text));
}

/**
 * Adds prefix and suffix to the field `value` of the records themselves, once each: the screen that owns the list shows
 * the same names elsewhere.
 */
export function decorateLabels(entries: readonly object[], prefix: string, suffix: string): void {
  if (!prefix && !suffix) return;
  for (const entry of entries as { value?: unknown }[]) {
    if (typeof entry.value !== 'string' || entry.value === '') continue;
    if (!entry.value.endsWith(suffix)) entry.value += suffix;
    if (!entry.value.startsWith(prefix)) entry.value = prefix + entry.value;
  }
}
