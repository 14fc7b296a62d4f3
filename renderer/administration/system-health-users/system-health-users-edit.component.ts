import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { map, Observable } from 'rxjs';
import { optionSource } from '../../shared/controls';
import { FormFieldComponent, FormPageComponent, FormState, RequiredIconComponent } from '../../shared/forms';
import type { WriteResult } from '../../shared/requests';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';
import type { SystemHealthUserAnswer, SystemHealthUserRecord } from './system-health-users.records';
import { SystemHealthUsersService } from './system-health-users.service';

type Form = Partial<SystemHealthUserRecord> & {
  user_ids: number[];
  notify_on_recovery: number;
  notify_on_warning: number;
  notify_on_critical: number;
};

const fallback = '/systemHealthUsers/index';

/** Several new users at once, or the switches of one. */
@Component({
  selector: 'vtx-system-health-users-edit',
  imports: [FormFieldComponent, FormPageComponent, RequiredIconComponent, TranslocoPipe],
  template: `
    <vtx-form-page
      section="System health users"
      icon="fa-solid fa-user"
      heading="Edit system health user:"
      newHeading="Create new system health user"
      submitLabel="Update system health user"
      newSubmitLabel="Create system health user"
      fallback="/systemHealthUsers/index"
      [subheading]="name()"
      [form]="form"
    >
      <div class="card">
        <div class="card-body vtx-fields">
          @if (!id()) {
            <vtx-form-field
              required
              class="vtx-whole"
              label="Users"
              errorField="users"
              [multiSelect]="form.fields.user_ids"
              [options]="users"
            />
          }
          <fieldset class="vtx-whole">
            <legend class="fs-6">{{ 'System health notification options' | transloco }}<vtx-required-icon /></legend>
            <vtx-form-field label="Recovery" badge="bg-success" [checkbox]="form.fields.notify_on_recovery" />
            <vtx-form-field label="Warning" badge="bg-warning" [checkbox]="form.fields.notify_on_warning" />
            <vtx-form-field label="Critical" badge="bg-danger" [checkbox]="form.fields.notify_on_critical" />
          </fieldset>
        </div>
      </div>
    </vtx-form-page>
  `,
  styles: 'legend { float: none }',
})
export class SystemHealthUsersEditComponent {
  readonly id = input<string>();
  private readonly service = inject(SystemHealthUsersService);
  private readonly translator = inject(Translator);
  private answer: SystemHealthUserAnswer | undefined;
  protected readonly form = new FormState<Form, { id: number }>({
    id: this.id,
    fresh: () => ({ user_ids: [], notify_on_recovery: 1, notify_on_warning: 1, notify_on_critical: 1 }),
    load: (id) =>
      this.service.getEdit(id).pipe(
        map((answer) => {
          this.answer = answer;
          return { ...answer.systemHealthUser, user_ids: [] };
        }),
      ),
    // Whoever was just added is no choice for the next ones
    loaded: () => {
      if (!this.id()) this.users.load();
    },
    save: (form) => this.save(form),
    title: marker('System health Users'),
    report: () => ({
      message: this.translator.translate(this.id() ? marker('saved successfully') : marker('created successfully')),
    }),
    fallback,
  });
  protected readonly name = computed(() => {
    this.form.ready();
    const { firstname, lastname, email } = this.answer?.user ?? {};
    return [firstname, lastname, email && `(${email})`].filter(Boolean).join(' ');
  });
  protected readonly users = optionSource({
    load: () => this.service.loadUsers().pipe(map(({ users }) => users)),
    selected: () => this.form.record().user_ids,
  });

  private save({ user_ids, ...switches }: Form): Observable<WriteResult<{ id: number }>> {
    const { answer } = this;
    if (!answer) return this.service.createSystemHealthUsers({ ...switches, user_ids });
    const id = Number(this.id());
    return this.service
      .updateSystemHealthUser({ SystemHealthUser: { ...answer.systemHealthUser, ...switches }, User: answer.user, id })
      .pipe(map((result) => (result.success ? { success: true, data: { id } } : result)));
  }
}
