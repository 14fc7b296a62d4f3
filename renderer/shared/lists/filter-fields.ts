import type { Signal } from '@angular/core';

interface FieldBase {
  /** The heading above the control. */
  label: string;
}

/** A text, with a switch for regular expressions where the server takes them. */
export interface TextField extends FieldBase {
  kind: 'text';
  key: string;
  placeholder?: string;
  regexKey?: string;
}

/** Free texts as chips. */
export interface TagsField extends FieldBase {
  kind: 'tags';
  key: string;
  placeholder?: string;
}

export interface OptionsField extends FieldBase {
  kind: 'options';
  key: string;
  placeholder?: string;
  options: Signal<readonly object[]>;
  /** The members of an option that hold its value and its text. */
  valueMember?: string;
  labelMember?: string;
  /** Loads the options that match a typed text. */
  search?: (text: string) => void;
}

export interface Flag {
  key: string;
  label: string;
  /** A class for the label, such as a state's colour. */
  class?: string;
  /** What the key holds while the box is ticked and while it is not. */
  on?: unknown;
  off?: unknown;
}

export interface FlagsField extends FieldBase {
  kind: 'flags';
  flags: readonly Flag[];
}

/** A date and time, kept as the text that the server takes. */
export interface MomentField extends FieldBase {
  kind: 'moment';
  key: string;
}

/** One control of a list's filter panel. */
export type FilterField = TextField | TagsField | OptionsField | FlagsField | MomentField;
