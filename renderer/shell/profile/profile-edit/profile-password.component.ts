import { Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { finalize } from 'rxjs';
import { UnavailableDirective } from '../../../shared/actions';
import { FormErrorDirective, FormFeedbackComponent, RequiredIconComponent } from '../../../shared/forms';
import type { FieldErrors } from '../../../shared/requests';
import { NotyService } from '../../../shared/toasts';
import { marker } from '../../../shared/translation/marker';
import { PasswordRecord, ProfileService } from '../profile.service';

const empty: PasswordRecord = { current_password: '', password: '', confirm_password: '' };

const fields: readonly { name: keyof PasswordRecord; label: string; autocomplete: string }[] = [
  { name: 'current_password', label: marker('Current password'), autocomplete: 'current-password' },
  { name: 'password', label: marker('New password'), autocomplete: 'new-password' },
  { name: 'confirm_password', label: marker('Confirm new password'), autocomplete: 'new-password' },
];

@Component({
  selector: 'vtx-profile-password',
  imports: [
    FormErrorDirective,
    FormFeedbackComponent,
    FormsModule,
    RequiredIconComponent,
    TranslocoPipe,
    UnavailableDirective,
  ],
  template: `
    <form class="card" novalidate (ngSubmit)="save()">
      <div class="card-header">
        <h2>{{ 'Password' | transloco }}</h2>
      </div>
      <div class="card-body">
        <div class="fields">
          @for (field of fields; track field.name) {
            <div>
              <label class="form-label" [for]="field.name">{{ field.label | transloco }}<vtx-required-icon /></label>
              <input
                type="password"
                class="form-control"
                [id]="field.name"
                [name]="field.name"
                [autocomplete]="field.autocomplete"
                [ngModel]="record()[field.name]"
                (ngModelChange)="change(field.name, $event)"
                vtxFormError
                [errors]="errors()"
                [errorField]="field.name"
              />
              <vtx-form-feedback [errors]="errors()" [errorField]="field.name" />
            </div>
          }
        </div>
        <div class="foot">
          <button type="submit" class="btn btn-default" [vtxUnavailable]="isSaving()">
            {{ 'Change password' | transloco }}
          </button>
        </div>
      </div>
    </form>
  `,
  styleUrl: './profile-card.scss',
})
export class ProfilePasswordComponent {
  private readonly profiles = inject(ProfileService);
  private readonly noty = inject(NotyService);
  protected readonly record = signal(empty);
  protected readonly errors = signal<FieldErrors | null>(null);
  protected readonly isSaving = signal(false);
  protected readonly fields = fields;

  protected change(name: keyof PasswordRecord, value: string): void {
    this.record.update((record) => ({ ...record, [name]: value }));
  }

  protected save(): void {
    if (this.isSaving()) return;
    this.isSaving.set(true);
    this.profiles
      .changePassword(this.record())
      .pipe(finalize(() => this.isSaving.set(false)))
      .subscribe((result) => {
        this.errors.set(result.success ? null : result.data);
        if (!result.success) {
          this.noty.notSaved(result);
          return;
        }
        this.record.set(empty);
        this.noty.genericSuccess();
      });
  }
}
