import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/**
 * The head of an object's page, which stays in sight, is one line high once the page is scrolled, however long the names are.
 * The height that it gives up stays below it: otherwise the page would move, and a short one back to its top.
 */
@Directive({ selector: '[objectHeader]' })
export class HeadLineDirective {
  constructor() {
    const head = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let isOneLine = false;
    const follow = ({ target }: Event): void => {
      const scroller = target as Element;
      if (!(scroller instanceof Element) || !scroller.contains(head) || isOneLine === scroller.scrollTop > 0) return;
      isOneLine = !isOneLine;
      const { scrollTop } = scroller;
      const height = head.offsetHeight;
      head.classList.toggle('one-line', isOneLine);
      head.style.setProperty('--given-up', isOneLine ? `${height - head.offsetHeight}px` : '0px');
      // The browser followed the page while it was shorter
      if (isOneLine) scroller.scrollTop = scrollTop;
    };
    // Scrolling is told to what stands around only on the way down
    document.addEventListener('scroll', follow, { capture: true, passive: true });
    inject(DestroyRef).onDestroy(() => document.removeEventListener('scroll', follow, { capture: true }));
  }
}
