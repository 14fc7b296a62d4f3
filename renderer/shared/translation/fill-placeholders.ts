/** The places of a language's word forms: the first goes with one, the last with many, as a language has them. */
const places: Partial<Record<Intl.LDMLPluralRule, number>> = { one: 0, many: 2 };

/** "object/objects" or, where a language has three forms, "объект/объекта/объектов". */
function formFor(count: unknown, forms: readonly string[], language: string): string {
  const rule = new Intl.PluralRules(language.replace('_', '-')).select(Number(count));
  return forms[Math.min(places[rule] ?? 1, forms.length - 1)]!;
}

/**
 * Puts values into "{0}", "{1}" …, and into "{0:object/objects}" the word that goes with the number.
 * All in one pass: a value that itself contains "{0}" stays as it is.
 */
export function fillPlaceholders(
  text: string,
  values: Readonly<Record<string, unknown>> = {},
  language = 'en_US',
): string {
  return text.replace(/\{(\w+)(?::([^{}]+))?\}/g, (placeholder, name: string, forms?: string) => {
    if (!(name in values)) return placeholder;
    return forms ? formFor(values[name], forms.split('/'), language) : String(values[name] ?? '');
  });
}

/** What English readers see. A text with two meanings has two keys, "Start" and "Start // a widget": the meaning is for translators. */
export const englishText = (key: string, values?: Readonly<Record<string, unknown>>): string =>
  fillPlaceholders(key.replace(/ \/\/ [^/]+$/, ''), values);
