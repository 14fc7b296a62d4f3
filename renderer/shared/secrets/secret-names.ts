const secretName = /pass(?:wor[dt]|phrase|code)|secret|token|api_?key|private_?key|credential|snmp_?community/i;

/** Whether a stored field holds a secret: by its name, or as the value of a macro that is marked as one. */
export function isSecret(field: string, record: Readonly<Record<string, unknown>> = {}): boolean {
  if (secretName.test(field)) return true;
  return field === 'value' && (Number(record['password']) === 1 || secretName.test(String(record['name'] ?? '')));
}
