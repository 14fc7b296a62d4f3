import type { SchemaFn } from '@angular/forms/signals';
import type { Observable } from 'rxjs';
import type { Route } from '../history';
import type { WriteResult } from '../requests';
import type { AwaitedValues } from './brought-values';
import type { Secrets } from './drafts/entries-since';
import type { Inseparable } from './merge/merged';

/** What a save is reported as; the texts are translated. */
export interface SaveReport {
  message: string;
  isWarning?: boolean;
}

export interface FormOptions<Model extends object, Saved, Variant = undefined> {
  /** An empty record: an add form starts from it, and "Create another" goes back to it. */
  fresh: () => Model;
  /**
   * The screen's `id` input, for a form that serves "add" and "edit": with an id it edits that object, without one it
   * makes a new one, and nothing is loaded. Toast, labels and "Create another" follow.
   */
  id?: () => number | string | undefined;
  /**
   * An existing object's record; until it is there, the form is not shown and can't be sent. Asked again right before a save,
   * which then undoes nothing that others have saved meanwhile: so it keeps only what belongs to the answer, and whatever
   * the screen begins with has its place in `loaded`. `aside` comes with entries of an earlier visit, before they are in the record.
   */
  load?: (id: string, aside?: unknown) => Observable<Model>;
  /** No save replaces what `load` brings: it is where something new begins, such as a copy. It is asked for only once. */
  loadsOnce?: boolean;
  /** Who changes one of these has changed all of them, whatever others have made of the rest: a command and its arguments. */
  inseparable?: Inseparable<Model>;
  /** What a choice still brings into the record, such as the values of a template: a save waits for it. For a form that is left meanwhile see `aside`. */
  awaits?: () => readonly AwaitedValues[];
  /**
   * The form starts: with a loaded record, or an empty one, also the next one after "Create another". `stored` lacks what comes
   * back of an earlier visit. Whatever is asked of another system here is asked with it alone: a stored key must not go to
   * an address that nobody has saved. `aside` comes with entries of an earlier visit.
   */
  loaded?: (model: Model, stored: Model, aside?: unknown) => void;
  /**
   * What the server proposes for a new record. It comes when the form is there already and leaves what was typed; a save waits for
   * it. Where it fails to come, the user fills the fields.
   */
  proposals?: () => Observable<Partial<Model>> | undefined;
  /** What the screen knows of a record that is left with entries, beside the record itself. */
  aside?: () => unknown;
  /** True: the screen has a question first. It submits again, with a variant, once that is answered. */
  holdsBack?: (model: Model, variant?: Variant) => boolean;
  /**
   * Saves the model, and nothing else that the form holds: more can have been entered since the press. The variant is the one that
   * `submit` was given, where a form can be saved in several ways.
   */
  save: (model: Model, variant?: Variant) => Observable<WriteResult<Saved>>;
  /** The toast after a save: the kind of object, and the page that a tap on it opens. Without a title it is a plain one. */
  title?: string;
  /** No toast: the screen itself shows what has come of a save. */
  isQuiet?: boolean;
  /** In place of "created successfully", where an object is new. */
  createdMessage?: string;
  /** In place of both messages, where the server says more than that it has saved. */
  report?: (saved: Saved, variant?: Variant) => SaveReport;
  /** With `id` it is the page "edit" beside the list at `fallback`, unless said otherwise. */
  link?: (saved: Saved) => readonly (string | number)[];
  /** Where a save leads: back to where the user came from, else here. */
  fallback: Route;
  /** Two addresses for the same form share what was typed there: gives the address that both keep it under. */
  draftAddress?: (url: string) => string;
  /** Which fields are locked: `disabled(path.name, { when: … })`. The server checks the rest. */
  schema?: SchemaFn<Model>;
  /**
   * Texts that nobody should find again on the way back to a form that was left: they are in no draft. A function names them
   * where only the server knows which they are; they can then stand in a record inside the record, too.
   */
  secrets?: Secrets<Model>;
  /** What follows a save in place of the way back. */
  saved?: (saved: Saved, model: Model, variant?: Variant) => void;
}
