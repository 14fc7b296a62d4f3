import type { SelectOptions } from '../../../shared/controls';

/** One control in each row of a list of rules. Texts are English; the block translates them. */
export interface RuleCell<Row extends object> {
  name: keyof Row & string;
  /** The control's id is this and the row's number; unless said otherwise its place in the record. */
  id?: string;
  label: string;
  /** "regex" has the examples beside it. */
  control: 'text' | 'regex' | 'select';
  /** For "select". */
  options?: SelectOptions;
  /** Twelfths of the row; more than twelve in all begin a new line. */
  span: number;
  required?: boolean;
  placeholder?: string;
  help?: string;
  /** The control rests in rows that don't use it; what it holds stays in the record. */
  rests?: (row: Row) => boolean;
  /** Marked green, such as an expression that matches a test. */
  matches?: (index: number) => boolean;
}
