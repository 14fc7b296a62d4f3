import { inject, Injectable } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { ageInWords, ageOf } from './age';
import { serverNow } from './timezone.service';

/**
 * Times of the server (`vtx-time`) tell their age when the pointer rests on them. One listener for the page, outside the
 * framework: lists show thousands of times, and no mouse movement may cause a look at the page.
 */
@Injectable({ providedIn: 'root' })
export class TimeAges {
  private readonly transloco = inject(TranslocoService);

  start(): void {
    document.addEventListener('pointerover', ({ target }) => {
      const time = target instanceof Element ? target.closest<HTMLElement>('.vtx-time') : null;
      // A screen's own title says more
      if (!time || (time.title && time.dataset['age'] === undefined)) return;
      time.title = time.dataset['age'] = this.inWords(time.textContent) ?? '';
    });
  }

  inWords(time: string | null | undefined): string | undefined {
    const age = ageOf(time, serverNow());
    return age === undefined ? undefined : ageInWords(age, this.transloco.getActiveLang().replace('_', '-'));
  }
}
