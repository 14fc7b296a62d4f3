import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { retryFailed } from '../../shared/loaders';
import { clockTime } from '../../shared/time';

/** Says since when the states on a map are old, and asks again. With the class `beside-name` it fits into a page's head. */
@Component({
  selector: 'vtx-map-freshness',
  imports: [TranslocoPipe],
  template: `
    @if (since(); as since) {
      @let time = clockTime(since);
      @let note = 'Not up to date since {0}' | transloco: { '0': time };
      <p role="status" [title]="note">
        <i class="fa-solid fa-triangle-exclamation" aria-hidden="true"></i>
        <span class="words">{{ note }}</span>
        <time aria-hidden="true">{{ time }}</time>
      </p>
      <button type="button" class="btn btn-sm btn-default" (click)="tryAgain()">{{ 'Try again' | transloco }}</button>
    }
  `,
  styles: `
    :host {
      align-items: center;
      display: flex;
      gap: var(--vtx-space-2);
      margin-block-end: var(--vtx-space-2);
    }

    :host(:empty) {
      display: none;
    }

    :host(.beside-name) {
      margin: 0;
    }

    p {
      align-items: center;
      display: flex;
      gap: var(--vtx-space-2);
      margin: 0;
    }

    time {
      display: none;
    }

    /* a second line in the head would push the map down */
    @media (width < 70rem) {
      :host(.beside-name) {
        .words {
          block-size: 1px;
          inline-size: 1px;
          overflow: hidden;
          position: absolute;
        }

        time {
          display: inline;
        }

        .btn {
          display: none;
        }
      }
    }
  `,
})
export class MapFreshnessComponent {
  readonly since = input.required<Date | undefined>();
  protected readonly clockTime = clockTime;
  protected readonly tryAgain = retryFailed;
}
