/** Puts values into "{0}", "{1}" … in one pass: a value that itself contains "{0}" stays as it is. */
export function fillPlaceholders(text: string, values: Readonly<Record<string, unknown>> = {}): string {
  return text.replace(/\{(\w+)\}/g, (placeholder, name: string) =>
    name in values ? String(values[name] ?? '') : placeholder,
  );
}
