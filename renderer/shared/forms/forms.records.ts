/** A custom variable of a host, service or contact, as it stands in the form's record. */
export interface CustomVariable {
  name: string;
  value: string;
  password: number;
  objecttype_id: number;
}
