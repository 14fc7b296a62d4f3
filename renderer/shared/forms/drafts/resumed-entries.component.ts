import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { UnavailableDirective } from '../../actions';

/** The side of a form that it shows. */
export interface ResumedForm {
  resumed(): boolean;
  lostSecrets?(): boolean;
  saving(): boolean;
  startOver(): void;
}

/** Says that a form has the entries again with which it was left, and takes them away on demand. */
@Component({
  selector: 'vtx-resumed-entries',
  imports: [TranslocoPipe, UnavailableDirective],
  template: `
    @if (of().resumed()) {
      <p role="status">
        <i class="fa-solid fa-clock-rotate-left" aria-hidden="true"></i>
        {{ 'What you entered before is here again, not saved yet.' | transloco }}
        @if (of().lostSecrets?.()) {
          {{ 'Passwords and keys are not kept: please enter them again.' | transloco }}
        }
        <button
          type="button"
          class="btn btn-sm btn-default"
          [vtxUnavailable]="of().saving()"
          (click)="of().startOver()"
        >
          {{ 'Discard it' | transloco }}
        </button>
      </p>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    // No gap where there is nothing to say
    :host(:empty) {
      display: none;
    }

    p {
      align-items: center;
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-2);
      margin: 0;
    }
  `,
})
export class ResumedEntriesComponent {
  readonly of = input.required<ResumedForm>();
}
