const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null;

/** The server writes flags and numbers once as texts: those agree. */
function agreeLoosely(value: unknown, template: unknown): boolean {
  if (value === undefined || value === null) return false;
  return typeof value === typeof template ? value === template : Number(value) === Number(template);
}

/**
 * Whether an object's value overrides its template's. While there is no template value, the last result stands.
 * Lists are compared without their order, records by the names of their fields.
 */
export function differsFromTemplate(value: unknown, template: unknown, last: boolean): boolean {
  if (value === null && template === null) return false;
  if (template === undefined) return last;
  if (template === null) return true;
  if (Array.isArray(template)) {
    if (!Array.isArray(value) || value.length !== template.length) return true;
    return value.some((element) => !template.includes(element)) || template.some((element) => !value.includes(element));
  }
  if (isRecord(template)) {
    if (!isRecord(value)) return true;
    const names = Object.keys(value);
    return names.length !== Object.keys(template).length || names.some((name) => !Object.hasOwn(template, name));
  }
  return !agreeLoosely(value, template);
}

/** A template's value as the user reads it. */
export function templateText(template: unknown): string {
  if (template === undefined || template === null) return '';
  if (template === '') return '<empty>';
  return isRecord(template) ? JSON.stringify(template) : String(template);
}
