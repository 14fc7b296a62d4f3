import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { marker } from '../../shared/translation/marker';

const steps = [marker('Status page group configuration'), marker('Membership configuration')];

/** Where a group's two forms stand in its making; the buttons between them stand inside. */
@Component({
  selector: 'vtx-group-steps',
  imports: [TranslocoPipe],
  template: `
    <ol>
      @for (step of steps; track step) {
        <li [attr.aria-current]="$index + 1 === current() ? 'step' : null" [class.done]="$index + 1 < current()">
          <span class="number">
            @if ($index + 1 < current()) {
              <i class="fa-solid fa-check" aria-hidden="true"></i>
            } @else {
              {{ $index + 1 }}
            }
          </span>
          {{ step | transloco }}
        </li>
      }
    </ol>
    <ng-content />
  `,
  styles: `
    :host {
      align-items: center;
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-2);
      margin-block-end: var(--vtx-space-4);
    }

    ol {
      display: flex;
      flex: 1;
      flex-wrap: wrap;
      gap: var(--vtx-space-2) var(--vtx-space-5);
      list-style: none;
      margin: 0;
      padding: 0;
    }

    li {
      align-items: center;
      color: var(--vtx-ink-muted);
      display: flex;
      gap: var(--vtx-space-2);
    }

    .number {
      border: 1px solid var(--vtx-line-strong);
      border-radius: 50%;
      display: grid;
      font-size: var(--vtx-text-sm);
      block-size: 1.5rem;
      inline-size: 1.5rem;
      place-items: center;
    }

    [aria-current] {
      color: var(--vtx-ink);
      font-weight: 600;

      .number {
        background: var(--vtx-accent);
        border-color: var(--vtx-accent);
        color: var(--vtx-accent-ink);
      }
    }

    .done .number {
      border-color: var(--vtx-accent);
      color: var(--vtx-accent);
    }
  `,
})
export class GroupStepsComponent {
  readonly current = input.required<number>();
  protected readonly steps = steps;
}
