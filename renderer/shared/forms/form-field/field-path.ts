/** `form()` names its fields by the form's own name and their path: "ng.form3.container.name". */
const ownName = /^(?:[\w-]+\.)?form\d+\.?/;

/** The place of a field in its record, which is where the server's answer has its errors. */
export function errorPathOf(fieldName: string): string {
  // Lists of ids are refused as a whole
  return fieldName.replace(ownName, '').replace(/\._ids$/, '');
}

/** An id for the field's control that no other form of the page has. */
export const controlIdOf = (fieldName: string): string => fieldName.replaceAll('.', '-');

/** Check boxes keep to the way in which the record holds its flags: true, 1 or "1". */
export function flagLike(example: unknown, isOn: boolean): unknown {
  if (typeof example === 'number') return isOn ? 1 : 0;
  if (typeof example === 'string') return isOn ? '1' : '0';
  return isOn;
}
