import { Component, inject, input, signal } from '@angular/core';
import { PageTimer } from './page-timer';
import { TimeAges } from './time-ages.service';

/** How long ago a time was that the server has written, beside that time; it grows older by itself. */
@Component({
  selector: 'vtx-age',
  template: '{{ text() }}',
  styles: `
    :host {
      color: var(--vtx-ink-muted);
      white-space: nowrap;
    }
  `,
})
export class AgeComponent {
  readonly time = input.required<string | null | undefined>();
  private readonly ages = inject(TimeAges);
  private readonly minutes = signal(0);

  constructor() {
    new PageTimer({ tick: () => this.minutes.update((count) => count + 1) }).every(30_000);
  }

  protected text(): string {
    this.minutes();
    return this.ages.inWords(this.time(), 'narrow') ?? '';
  }
}
