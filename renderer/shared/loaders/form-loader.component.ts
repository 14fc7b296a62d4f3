import { booleanAttribute, Component, effect, inject, input } from '@angular/core';
import { TitleService } from '../history';
import { SkeletonComponent } from './skeleton.component';

/** Stands in the place of a form until the object to edit and the form's options have arrived. */
@Component({
  selector: 'vtx-form-loader',
  imports: [SkeletonComponent],
  template: `
    @if (isVisible()) {
      <div class="card" aria-busy="true">
        <div class="card-body d-grid gap-3">
          <vtx-skeleton width="10rem" />
          <vtx-skeleton width="5rem" />
          <vtx-skeleton height="150px" />
          <div class="d-flex justify-content-end gap-2">
            <vtx-skeleton width="4rem" height="2rem" />
            <vtx-skeleton width="4rem" height="2rem" />
          </div>
        </div>
      </div>
    }
  `,
})
export class FormLoaderComponent {
  readonly isVisible = input(false, { transform: booleanAttribute });

  constructor() {
    const title = inject(TitleService);
    // The form that comes, or has come, is not the one whose title the window still carries
    effect(() => {
      this.isVisible();
      title.setTitle();
    });
  }
}
