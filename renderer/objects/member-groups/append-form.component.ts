import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { Observable } from 'rxjs';
import { OptionsFrom } from '../../shared/controls';
import { FormFieldComponent, FormPageComponent, FormState } from '../../shared/forms';
import type { WriteResult } from '../../shared/requests';
import { marker } from '../../shared/translation/marker';

export interface AppendTexts {
  heading: string;
  subheading: string;
  group: string;
  notice: string;
  submit: string;
  fallback: string;
  cancelFallback: string;
  errorField: string;
}

export const appendForm = (options: {
  controller: 'hostgroups' | 'servicegroups';
  title: string;
  fallback: string;
  save: (groupId: number) => Observable<WriteResult<{ id: number }>>;
}): FormState<{ group: number }, { id: number }> =>
  new FormState<{ group: number }, { id: number }>({
    fresh: () => ({ group: 0 }),
    save: ({ group }) => options.save(group),
    title: options.title,
    createdMessage: marker(' successfully'),
    link: ({ id }) => [options.controller, 'edit', id],
    fallback: options.fallback,
  });

/** Adds objects that were chosen in a list to an existing group. */
@Component({
  selector: 'vtx-append-form',
  imports: [FormFieldComponent, FormPageComponent, TranslocoPipe],
  template: `
    @let shown = texts();
    <vtx-form-page
      icon="fa-solid fa-plus"
      [heading]="shown.heading"
      [subheading]="shown.subheading | transloco"
      [submitLabel]="shown.submit"
      [fallback]="shown.fallback"
      [cancelFallback]="shown.cancelFallback"
      [offersAnother]="false"
      [form]="form()"
    >
      <div class="card">
        <div class="card-body vtx-fields">
          <vtx-form-field
            required
            [label]="shown.group"
            [select]="form().fields.group"
            [options]="groups()"
            [errorField]="shown.errorField"
          />
          <p class="alert alert-info mb-0">
            <b>{{ 'Please notice:' | transloco }}</b> {{ shown.notice | transloco }}
          </p>
        </div>
      </div>
    </vtx-form-page>
  `,
})
export class AppendFormComponent {
  readonly form = input.required<FormState<{ group: number }, { id: number }>>();
  readonly groups = input.required<OptionsFrom>();
  readonly texts = input.required<AppendTexts>();
}
