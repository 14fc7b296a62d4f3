/** An entry of a select, as the server's option lists hold them. */
export interface Option<Key = number> {
  key: Key;
  value: string;
}
