import { afterNextRender, Component, computed, DestroyRef, ElementRef, inject, input, signal } from '@angular/core';
import type { AutoreportHostOption, AutoreportServiceOption } from '../autoreports.records';
import { hostOption, Line, serviceOption } from './report-lines';

/** How far from the visible part a block is drawn already. */
const margin = '800px 0px';

const untouched = { host: hostOption(0), service: serviceOption(0, 0) };

/**
 * Some lines of the table. They are drawn while they are near what can be seen: thousands of them hold six controls each.
 * The inputs are native, and the table hears of them by one listener.
 */
@Component({
  selector: 'vtx-line-block',
  templateUrl: './line-block.component.html',
  styleUrl: './line-block.component.scss',
  host: { role: 'rowgroup', '[style.--lines]': 'lines().length' },
})
export class LineBlockComponent {
  readonly lines = input.required<readonly Line[]>();
  readonly hosts = input.required<ReadonlyMap<number, AutoreportHostOption>>();
  readonly services = input.required<ReadonlyMap<number, AutoreportServiceOption>>();
  /** Stands where the table begins: it doesn't wait until it is known to be in sight. */
  readonly first = input(false);
  private readonly isNear = signal<boolean | undefined>(undefined);
  protected readonly isDrawn = computed(() => this.isNear() ?? this.first());
  protected readonly flags = {
    host: ['percent', 'minute', 'alias'],
    service: ['percent', 'minute', 'graph'],
  } as const;
  protected readonly graphValues = ['MIN', 'AVERAGE', 'MAX'] as const;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      if (typeof IntersectionObserver === 'undefined') {
        this.isNear.set(true);
        return;
      }
      const observer = new IntersectionObserver(
        // Where the user is typing, nothing may be taken away
        (entries) => this.isNear.set(entries.at(-1)!.isIntersecting || element.contains(document.activeElement)),
        { root: element.closest('#mainContentContainer'), rootMargin: margin },
      );
      observer.observe(element);
      destroyRef.onDestroy(() => observer.disconnect());
    });
  }

  protected optionOf({ kind, id }: Line): Partial<AutoreportHostOption & AutoreportServiceOption> {
    return (kind === 'host' ? this.hosts() : this.services()).get(id) ?? untouched[kind];
  }
}
