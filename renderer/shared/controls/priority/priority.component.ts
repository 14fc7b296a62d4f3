import { Component, input, linkedSignal, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { priorityClasses } from './priorities';

/** How important an object is, as one to five flames. The screen keeps the value: it binds back what was clicked. */
@Component({
  selector: 'vtx-priority',
  host: { class: 'vtx-priority' },
  imports: [TranslocoPipe],
  template: `
    @for (step of steps; track step) {
      <button
        type="button"
        [class]="step <= shown() ? colors[shown() - 1] : 'text-muted'"
        [attr.aria-label]="('Priority' | transloco) + ' ' + step"
        [attr.aria-pressed]="step === priority()"
        (mouseenter)="shown.set(step)"
        (mouseleave)="shown.set(priority())"
        (click)="shown.set(step); onChange.emit(step)"
      >
        <i class="fa-solid fa-fire fa-lg" aria-hidden="true"></i>
      </button>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
    }

    button {
      background: none;
      block-size: var(--vtx-control-height);
      border: 0;
      border-radius: var(--vtx-radius-sm);
      font-size: var(--vtx-text-lg);
      padding: 0 0.25rem;
    }
  `,
})
export class PriorityComponent {
  readonly priority = input(1);
  readonly onChange = output<number>();
  protected readonly steps = [1, 2, 3, 4, 5];
  protected readonly colors = priorityClasses;
  protected readonly shown = linkedSignal(() => this.priority());
}
