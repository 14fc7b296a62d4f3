import { Component, inject, input } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { UnavailableDirective } from '../../../shared/actions';
import { FormFieldComponent, FormPageComponent, FormState } from '../../../shared/forms';
import type { Option } from '../../../shared/records';
import type { Saved } from '../../../shared/requests';
import { NotyService } from '../../../shared/toasts';
import { marker } from '../../../shared/translation/marker';
import { cellKey, membershipsOf, StatuspageMatrix, statuspageMatrix } from '../group-matrix';
import { GroupStepsComponent } from '../group-steps.component';
import type { StatuspagegroupRecord } from '../statuspagegroups.records';
import { StatuspagegroupsService } from '../statuspagegroups.service';

interface PlacedPages {
  post: StatuspagegroupRecord;
  /** Those that may be placed. */
  statuspages: Option[];
  statuspageMatrix: StatuspageMatrix;
}

const nothing = (): PlacedPages => ({
  post: {
    container_id: 0,
    name: '',
    description: null,
    additional_information: '',
    further_information: '',
    show_ticker: true,
    statuspagegroup_collections: [],
    statuspagegroup_categories: [],
    statuspages_memberships: [],
  },
  statuspages: [],
  statuspageMatrix: {},
});

/** The second step: which status pages stand in which cell of the matrix. */
@Component({
  selector: 'vtx-statuspagegroups-edit-step-two',
  imports: [
    FormFieldComponent,
    FormPageComponent,
    GroupStepsComponent,
    RouterLink,
    TranslocoPipe,
    UnavailableDirective,
  ],
  templateUrl: './statuspagegroups-edit-step-two.component.html',
  styleUrl: './statuspagegroups-edit-step-two.component.scss',
})
export class StatuspagegroupsEditStepTwoComponent {
  readonly id = input.required<string>();
  private readonly groups = inject(StatuspagegroupsService);
  private readonly router = inject(Router);
  private readonly noty = inject(NotyService);
  protected readonly cellKey = cellKey;
  protected readonly form = new FormState<PlacedPages, Saved>({
    fresh: nothing,
    load: () =>
      this.groups.getStatuspagegroupEditStepTwo(this.id()).pipe(
        map(({ statuspagegroup, statuspages }) => ({
          post: statuspagegroup,
          statuspages,
          statuspageMatrix: statuspageMatrix(statuspagegroup, statuspages),
        })),
      ),
    save: ({ post, statuspages, statuspageMatrix }) =>
      this.groups.saveStatuspagegroupEditStepTwo({
        ...post,
        statuspages_memberships: membershipsOf(post, statuspages, statuspageMatrix),
      }),
    title: marker('Status page group'),
    link: ({ id }) => ['/statuspagegroups/edit', id],
    fallback: '/statuspagegroups/index',
    saved: () => {
      this.noty.scrollContentDivToTop();
      void this.router.navigate(['/statuspagegroups/index']);
    },
  });
}
