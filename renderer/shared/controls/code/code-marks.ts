/** A part of the text that takes the colour of a class; marks don't overlap. */
export interface CodeMark {
  from: number;
  to: number;
  /** Of a global style sheet: the editor's lines belong to no component. */
  class: string;
}

/** A word that the editor offers while the user types. */
export interface CodeCompletion {
  label: string;
  /** What it means, beside it. */
  detail?: string;
}
