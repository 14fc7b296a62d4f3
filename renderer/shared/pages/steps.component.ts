import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** Where in a wizard the user is. */
@Component({
  selector: 'vtx-steps',
  imports: [TranslocoPipe],
  template: `
    <ol>
      @for (text of steps(); track text) {
        <li [class.done]="$index + 1 < current()" [attr.aria-current]="$index + 1 === current() ? 'step' : null">
          <span class="number">{{ $index + 1 }}</span> {{ text | transloco }}
        </li>
      }
    </ol>
  `,
  styles: `
    :host {
      display: block;
      margin-block-end: var(--vtx-space-4);
    }

    ol {
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-2) var(--vtx-space-6);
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
      block-size: 1.5rem;
      display: grid;
      font-size: var(--vtx-text-sm);
      font-weight: 600;
      inline-size: 1.5rem;
      place-content: center;
    }

    .done {
      color: var(--vtx-ink);

      .number {
        background: var(--vtx-accent-soft);
        border-color: var(--vtx-accent);
        color: var(--vtx-accent);
      }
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
  `,
})
export class StepsComponent {
  /** English. */
  readonly steps = input.required<readonly string[]>();
  /** Counted from 1. */
  readonly current = input.required<number>();
}
