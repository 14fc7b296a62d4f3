import { inject, signal, WritableSignal } from '@angular/core';
import { FieldTree, form } from '@angular/forms/signals';
import { TranslocoService } from '@jsverse/transloco';
import { finalize, type Observable } from 'rxjs';
import { HistoryService, Route } from '../history';
import { FieldErrors, NewestRequest, WriteResult } from '../requests';
import { NotyService } from '../toasts';

export interface FormOptions<Model extends object, Saved> {
  /** An empty record: an add form starts from it, and "Create another" goes back to it. */
  fresh: () => Model;
  /** An edit form's record; until it is there, the form is not shown and can't be sent. */
  load?: () => Observable<Model>;
  /** Something that has to be there besides the record, such as the answer that holds its options. */
  loaded?: (model: Model) => void;
  save: (model: Model) => Observable<WriteResult<Saved>>;
  /** The toast after a save: the kind of object, and the page that a tap on it opens. */
  title: string;
  message?: 'created successfully' | 'updated successfully';
  link?: (saved: Saved) => readonly (string | number)[];
  /** Where a save leads: back to where the user came from, else here. */
  fallback: Route;
  /** What follows a save in place of the way back. */
  saved?: (saved: Saved, model: Model) => void;
}

const copyOf = <Model>(model: Model): Model => structuredClone(model);

/**
 * Everything a form does, without a template. It edits a copy of its record, sends it once at a time, and after a
 * refusal keeps what was typed, with the server's messages. Make it in a screen's field initialiser.
 */
export class FormState<Model extends object, Saved = unknown> {
  readonly record: WritableSignal<Model>;
  /** For `[formField]` of the controls: `state.fields.name`. */
  readonly fields: FieldTree<Model>;
  readonly errors = signal<FieldErrors | null>(null);
  readonly createAnother = signal(false);
  private readonly isReady = signal(false);
  readonly ready = this.isReady.asReadonly();
  private readonly isSaving = signal(false);
  readonly saving = this.isSaving.asReadonly();
  private readonly hasFailed = signal(false);
  /** The record could not be loaded. */
  readonly failed = this.hasFailed.asReadonly();
  private readonly request = new NewestRequest();
  private readonly noty = inject(NotyService);
  private readonly history = inject(HistoryService);
  private readonly transloco = inject(TranslocoService);

  constructor(private readonly options: FormOptions<Model, Saved>) {
    this.record = signal(options.fresh());
    this.fields = form(this.record);
    // the screen's own fields aren't set yet while it makes this one
    queueMicrotask(() => this.load());
  }

  load(): void {
    if (!this.options.load) {
      this.isReady.set(true);
      return;
    }
    this.hasFailed.set(false);
    this.request.load(this.options.load(), {
      next: (model) => {
        this.replace(model);
        this.options.loaded?.(this.record());
        this.isReady.set(true);
      },
      error: () => this.hasFailed.set(true),
    });
  }

  /** Sets single members; the user's other entries stay. */
  change(changes: Partial<Model>): void {
    this.record.update((record) => ({ ...record, ...changes }));
  }

  /** Defaults that arrive late fill only what the user has not touched yet. */
  fillUntouched(defaults: Partial<Model>): void {
    const fields = this.fields as unknown as Record<string, () => { dirty(): boolean }>;
    const untouched = Object.entries(defaults).filter(([key]) => !fields[key]?.().dirty());
    this.change(Object.fromEntries(untouched) as Partial<Model>);
  }

  submit(): void {
    if (!this.ready() || this.saving()) return;
    // Fields that report after a delay hand over what they hold
    this.fields().markAsTouched();
    const model = copyOf(this.record());
    this.isSaving.set(true);
    this.options
      .save(model)
      .pipe(finalize(() => this.isSaving.set(false)))
      .subscribe((result) => {
        if (result.success) this.onSaved(result.data, model);
        else this.onRefused(result.data);
      });
  }

  private onSaved(saved: Saved, model: Model): void {
    const { title, message = 'created successfully', link, fallback } = this.options;
    this.errors.set(null);
    this.noty.genericSuccess(
      this.transloco.translate(message),
      this.transloco.translate(title),
      link ? [...link(saved)] : undefined,
    );
    if (this.createAnother()) {
      this.replace(this.options.fresh());
      this.noty.scrollContentDivToTop();
    } else if (this.options.saved) {
      this.options.saved(saved, model);
    } else {
      this.history.navigateWithFallback(fallback);
    }
  }

  private onRefused(errors: FieldErrors): void {
    this.errors.set(errors);
    this.noty.genericError();
  }

  private replace(model: Model): void {
    this.record.set(copyOf(model));
    this.fields().reset();
  }
}
