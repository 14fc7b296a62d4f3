const secretName = /pass(?:wor[dt]|phrase|code)|secret|token|api_?key|private_?key|credential|snmp_?community/i;

/** A record, also one that is written as text, with a secret among its members. */
function holdsSecret(value: unknown): boolean {
  const text = typeof value === 'string' ? value : (JSON.stringify(value) ?? '');
  return [...text.matchAll(/"([^"\\]+)\\?"\s*:/g)].some(([, name]) => secretName.test(name!));
}

/**
 * Whether a stored field holds a secret: by its name, as the value of a macro that is marked as one, or among the settings
 * that it consists of.
 */
export function isSecret(field: string, record: Readonly<Record<string, unknown>> = {}): boolean {
  if (secretName.test(field)) return true;
  if (field !== 'value') return holdsSecret(record[field]);
  return Number(record['password']) === 1 || secretName.test(String(record['name'] ?? ''));
}
