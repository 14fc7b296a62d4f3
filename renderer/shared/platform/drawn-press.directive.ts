import { ApplicationRef, DestroyRef, Directive, DOCUMENT, inject } from '@angular/core';

/**
 * On a busy computer a press can come before the last one has been drawn: "Next page" twice led on by one page, and a button that
 * should rest by then sent again. Once for the whole client, what is pressed meets the page as it is.
 */
@Directive({ selector: '[vtxDrawnPress]' })
export class DrawnPressDirective {
  constructor() {
    const application = inject(ApplicationRef);
    const ended = new AbortController();
    inject(DestroyRef).onDestroy(() => ended.abort());
    inject(DOCUMENT).addEventListener('click', () => application.tick(), { capture: true, signal: ended.signal });
  }
}
