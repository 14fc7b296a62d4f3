import { Component, computed, inject, input, signal } from '@angular/core';
import { map, tap } from 'rxjs';
import { FormFieldComponent, FormPageComponent, FormState } from '../../shared/forms';
import { optionSource } from '../../shared/controls';
import { isFlagSet, ListOrRecord, Option, valuesOf } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import type { UserMacroRecord } from './macros.records';
import { MacrosService } from './macros.service';

/** What is chosen stays where it belongs, also once somebody else has taken it: the server says so. */
const namesWith = (chosen: string, free: ListOrRecord<string>): Option<string>[] =>
  [...new Set([...valuesOf(free), chosen])]
    .filter((name) => name !== '')
    .sort((one, other) => one.localeCompare(other, 'en', { numeric: true }))
    .map((name) => ({ key: name, value: name }));

/** For new macros, too. */
@Component({
  selector: 'vtx-macros-edit',
  imports: [FormFieldComponent, FormPageComponent],
  template: `
    <vtx-form-page
      section="User defined macros"
      icon="fa-solid fa-dollar-sign"
      heading="Edit user defined macro:"
      newHeading="Create new user defined macro"
      submitLabel="Update macro"
      newSubmitLabel="Create macro"
      fallback="/macros/index"
      [subheading]="form.record().name"
      [form]="form"
    >
      <div class="card">
        <div class="card-body vtx-fields">
          <vtx-form-field required label="Name" [select]="form.fields.name" [options]="names" />
          <vtx-form-field required label="Value" [type]="isSecret() ? 'password' : 'text'" [text]="form.fields.value" />
          <vtx-form-field class="vtx-whole" label="Description" [text]="form.fields.description" />
          <vtx-form-field
            label="The value is a secret"
            help="Dots stand in its place until somebody asks for it."
            [checkbox]="form.fields.password"
          />
        </div>
      </div>
    </vtx-form-page>
  `,
})
export class MacrosEditComponent {
  readonly id = input<string>();
  private readonly macros = inject(MacrosService);
  /** As it is stored: its own name stays on offer, and its value a secret until another one is saved. */
  private readonly stored = signal<UserMacroRecord | undefined>(undefined);
  protected readonly isSecret = computed(() => isFlagSet(this.form.record().password));
  protected readonly form: FormState<UserMacroRecord, { id: number }> = new FormState<UserMacroRecord, { id: number }>({
    id: this.id,
    fresh: () => ({ name: '', value: '', description: '', password: 0 }),
    load: (id) => this.macros.getMacro(id),
    loaded: (_, stored) => this.stored.set(stored),
    save: (macro) =>
      (macro.id ? this.macros.edit(macro) : this.macros.add(macro)).pipe(
        // A colleague can have taken the name meanwhile
        tap(({ success }) => !success && this.names.load()),
      ),
    secrets: () => (this.isSecret() || isFlagSet(this.stored()?.password) ? ['value'] : []),
    title: marker('User defined macro'),
    fallback: '/macros/index',
  });
  protected readonly names = optionSource({
    dependsOn: this.stored,
    load: () =>
      this.macros
        .getAvailableMacroNames<ListOrRecord<string>>({ include: this.stored()?.name ?? '' })
        .pipe(map((names) => namesWith(this.form.record().name, names))),
    selected: () => this.form.record().name,
  });
}
