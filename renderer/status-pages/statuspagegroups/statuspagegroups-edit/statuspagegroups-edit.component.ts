import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { UnavailableDirective } from '../../../shared/actions';
import { optionSource } from '../../../shared/controls';
import { FormFieldComponent, FormPageComponent, FormState } from '../../../shared/forms';
import type { Saved } from '../../../shared/requests';
import { NotyService } from '../../../shared/toasts';
import { marker } from '../../../shared/translation/marker';
import { GroupStepsComponent } from '../group-steps.component';
import type { StatuspagegroupRecord } from '../statuspagegroups.records';
import { StatuspagegroupsService } from '../statuspagegroups.service';
import { InformationFieldComponent } from './information-field.component';
import { StatuspagegroupsMatrixComponent } from './statuspagegroups-matrix.component';

const freshGroup = (): StatuspagegroupRecord => ({
  container_id: 0,
  name: '',
  description: null,
  additional_information: '',
  further_information: '',
  show_ticker: true,
  statuspagegroup_collections: [],
  statuspagegroup_categories: [],
  statuspages_memberships: [],
});

/** The first step, for new groups, too: what the group is, and the shape of its matrix. */
@Component({
  selector: 'vtx-statuspagegroups-edit-step-one',
  imports: [
    FormFieldComponent,
    FormPageComponent,
    GroupStepsComponent,
    InformationFieldComponent,
    StatuspagegroupsMatrixComponent,
    TranslocoPipe,
    UnavailableDirective,
  ],
  template: `
    <vtx-form-page
      section="Status page groups"
      icon="fa-solid fa-layer-group"
      heading="Edit status page group:"
      newHeading="Create new status page group"
      submitLabel="Update status page group"
      newSubmitLabel="Create status page group"
      fallback="/statuspagegroups/index"
      [offersAnother]="false"
      [subheading]="form.record().name"
      [form]="form"
    >
      <vtx-group-steps [current]="1">
        <button type="submit" class="btn btn-default" [title]="'Next' | transloco" [vtxUnavailable]="form.saving()">
          {{ 'Next' | transloco }} <i class="fa-solid fa-arrow-right" aria-hidden="true"></i>
        </button>
      </vtx-group-steps>
      <div class="card">
        <div class="card-body vtx-fields">
          <vtx-form-field
            required
            label="Container"
            [select]="form.fields.container_id"
            [options]="containers"
            [caution]="form.record().container_id ? '' : 'Please select a container.'"
          />
          <vtx-form-field required label="Name" [text]="form.fields.name" />
          <vtx-form-field class="vtx-whole" label="Description" [text]="form.fields.description" />
          <vtx-information-field
            name="additional_information"
            label="Additional information"
            help="Can be used to display information or instructions"
            [text]="form.record().additional_information"
            (textChange)="form.change({ additional_information: $event })"
          />
          <vtx-information-field
            name="further_information"
            label="Further information"
            help="Can be used to display further information or instructions"
            [text]="form.record().further_information"
            (textChange)="form.change({ further_information: $event })"
          />
          <vtx-form-field
            class="vtx-whole"
            label="Show alerts as Ticker message"
            [checkbox]="form.fields.show_ticker"
          />
        </div>
      </div>
      <section class="card">
        <div class="card-header">
          <h2>{{ 'Status page matrix' | transloco }}</h2>
        </div>
        <div class="card-body">
          <vtx-statuspagegroups-matrix
            [statuspagegroup_collections]="form.record().statuspagegroup_collections"
            [statuspagegroup_categories]="form.record().statuspagegroup_categories"
            [errors]="form.errors()"
            (statuspagegroup_collectionsChange)="form.change({ statuspagegroup_collections: $event })"
            (statuspagegroup_categoriesChange)="form.change({ statuspagegroup_categories: $event })"
            (errorsChange)="form.errors.set($event)"
          />
        </div>
      </section>
    </vtx-form-page>
  `,
  styles: `
    h2 {
      font-size: var(--vtx-text-lg);
      margin: 0;
    }
  `,
})
export class StatuspagegroupsEditStepOneComponent {
  readonly id = input<string>();
  private readonly groups = inject(StatuspagegroupsService);
  private readonly router = inject(Router);
  private readonly noty = inject(NotyService);
  protected readonly form: FormState<StatuspagegroupRecord, Saved> = new FormState<StatuspagegroupRecord, Saved>({
    id: this.id,
    fresh: freshGroup,
    load: (id) => this.groups.getStatuspagegroupEdit(id),
    save: (group) => (this.id() ? this.groups.saveStatuspagegroupEdit(group) : this.groups.add(group)),
    title: marker('Status page group'),
    fallback: '/statuspagegroups/index',
    saved: ({ id }) => {
      this.noty.scrollContentDivToTop();
      // Both steps are one place on the way back: "Cancel" in the second one leaves them
      void this.router.navigate(['/statuspagegroups/editStepTwo', id], { replaceUrl: true });
    },
  });
  protected readonly containers = optionSource({
    keepsOwn: true,
    load: () => this.groups.loadContainers(),
    selected: () => this.form.record().container_id,
  });
}
