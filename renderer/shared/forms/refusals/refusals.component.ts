import { afterRenderEffect, Component, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { FieldErrors } from '../../requests';
import { Refusal, unplaced } from './unplaced';

const marked = '.control.is-invalid, input.is-invalid';

/** At the foot of a form: how many fields the server refused, the way to them, and what belongs to none of them. */
@Component({
  selector: 'vtx-refusals',
  imports: [TranslocoPipe],
  template: `
    @if (reason()) {
      <span>{{ reason() | transloco }}</span>
    }
    <ng-content />
    @for (refusal of withoutField(); track $index) {
      @let label = labels()[refusal.path];
      <span>{{ label ? (label | transloco) : refusal.path }}: {{ refusal.message }}</span>
    }
    @if (leads() && count() > 0) {
      <button type="button" class="btn btn-ghost" (click)="showNext()">
        <i class="fa-solid fa-circle-exclamation" aria-hidden="true"></i>
        {{ '{0} {0:field needs/fields need} attention' | transloco: { '0': count() } }}
      </button>
    }
  `,
  styles: `
    :host {
      align-items: center;
      color: var(--vtx-critical-ink);
      display: flex;
      flex: 1;
      flex-wrap: wrap;
      gap: var(--vtx-space-2);
    }

    .btn-ghost {
      color: inherit;
    }
  `,
  host: { role: 'status' },
})
export class RefusalsComponent {
  readonly errors = input.required<FieldErrors | null>();
  /** What no field can say. */
  readonly reason = input('');
  /** What fields are called that aren't shown yet, in English, by the server's names. */
  readonly labels = input<Readonly<Record<string, string>>>({});
  /** Offers the way to the refused fields: needless where all of them are in sight. */
  readonly leads = input(true);
  /** The element around the fields. */
  readonly fields = input.required<HTMLElement>();
  protected readonly count = signal(0);
  protected readonly withoutField = signal<readonly Refusal[]>([]);
  private next = 0;

  constructor() {
    afterRenderEffect(() => {
      const errors = this.errors();
      const messages = this.fields().querySelectorAll('.invalid-feedback');
      this.withoutField.set(
        unplaced(
          errors,
          [...messages].map(({ textContent }) => textContent.trim()),
        ),
      );
      this.count.set(errors ? this.places().length : 0);
      this.next = 0;
    });
  }

  /** Goes round: each press leads to the next one. */
  protected showNext(): void {
    const places = this.places();
    const place = places[this.next % places.length];
    if (!place) return;
    this.next = (this.next % places.length) + 1;
    place.closest('details')?.setAttribute('open', '');
    place.scrollIntoView({ block: 'center', behavior: 'smooth' });
    const control = place.matches('input')
      ? place
      : place.querySelector<HTMLElement>('input, textarea, select, button');
    control?.focus({ preventScroll: true });
  }

  private places(): HTMLElement[] {
    const places = [...this.fields().querySelectorAll<HTMLElement>(marked)];
    // A row's own input inside a refused field is the same place
    return places.filter((place) => !places.some((other) => other !== place && other.contains(place)));
  }
}
