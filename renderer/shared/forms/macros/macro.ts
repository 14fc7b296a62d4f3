/** A custom variable of a host, service or contact, as it stands in the form's record. */
export interface CustomVariable {
  name: string;
  value: string;
  password: number;
  objecttype_id: number;
}

/** Commands use the name inside a macro, so it keeps to what a macro's name may hold. */
export const macroNameOf = (typed: string): string => typed.toUpperCase().replace(/[^A-Z0-9_]/g, '');
