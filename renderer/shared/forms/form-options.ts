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

/** A new object begins `fresh`, an existing one as it is loaded. */
interface EditedRecord<Model extends object> {
  /** The screen's `id` input, for a form that serves "add" and "edit": without an id it makes a new object, and loads nothing. */
  id?: () => number | string | undefined;
  fresh: () => Model;
  /**
   * Asked again right before a save, which then undoes nothing that others have saved meanwhile: so it keeps only what belongs
   * to the answer, the rest is for `loaded`. `aside` comes with entries of an earlier visit, before they are in the record.
   */
  load?: (id: string, aside?: unknown) => Observable<Model>;
  /** It is where something new begins, such as a copy: no save asks again. */
  loadsOnce?: boolean;
  /** What the server fills in for a new object, also after the user has begun to type; a save waits for it. */
  proposals?: () => Observable<Partial<Model>> | undefined;
  /**
   * The form starts, also with the next new object. `stored` lacks what comes back of an earlier visit. Whatever is asked of
   * another system here is asked with it alone: a stored key must not go to an address that nobody has saved.
   */
  loaded?: (model: Model, stored: Model, aside?: unknown) => void;
  /** Which fields are locked: `disabled(path.name, { when: … })`. The server checks the rest. */
  schema?: SchemaFn<Model>;
}

/** What is kept of the user's entries when others have changed the same object, and when the form was left. */
export interface KeptOfForm<Model extends object> {
  inseparable?: Inseparable<Model>;
  /** Nobody finds them again in a form that was left. */
  secrets?: Secrets<Model>;
  /** What the screen knows beside the record; `load` and `loaded` get it back. */
  aside?: () => unknown;
  /** Two addresses for the same form share what was typed there: gives the one that both keep it under. */
  draftAddress?: (url: string) => string;
}

/** A save waits for all that the user's choices bring, and for an answer where the screen has a question first. */
interface SaveOfForm<Model extends object, Saved, Variant> {
  awaits?: () => readonly AwaitedValues[];
  /** True: the screen asks, and submits again with a variant. */
  holdsBack?: (model: Model, variant?: Variant) => boolean;
  /** Reads its model alone: more can have been entered since the press. */
  save: (model: Model, variant?: Variant) => Observable<WriteResult<Saved>>;
}

/** A toast names the kind of object and leads to it; then the user is back where they came from, or else at `fallback`. */
interface AfterSave<Model extends object, Saved, Variant> {
  title?: string;
  createdMessage?: string;
  report?: (saved: Saved, variant?: Variant) => SaveReport;
  isQuiet?: boolean;
  /** Unless said otherwise the page "edit" beside the list at `fallback`, for a form with `id`. */
  link?: (saved: Saved) => readonly (string | number)[];
  fallback: Route;
  /** In place of the way back. */
  saved?: (saved: Saved, model: Model, variant?: Variant) => void;
}

export interface FormOptions<Model extends object, Saved, Variant = undefined>
  extends EditedRecord<Model>, KeptOfForm<Model>, SaveOfForm<Model, Saved, Variant>, AfterSave<Model, Saved, Variant> {}
