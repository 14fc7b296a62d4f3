import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { fittedPlace } from './placement';

/** Shows a map whole in whatever room its parent has: a large one shrinks, a small one keeps its size. */
@Directive({ selector: 'vtx-map-canvas[vtxFitted]', host: { '[class.fitted]': 'vtxFitted()' } })
export class FittedDirective {
  readonly vtxFitted = input.required<boolean>();
  private readonly canvas = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect((onCleanup) => {
      // Pages without a layout, as in tests, have no observers either
      if (!this.vtxFitted() || typeof ResizeObserver === 'undefined') return;
      let frame = 0;
      const fit = (): void => {
        frame ||= requestAnimationFrame(() => {
          frame = 0;
          this.fit();
        });
      };
      const room = new ResizeObserver(fit);
      room.observe(this.canvas.parentElement!);
      // names and gadgets arrive one by one, and pictures bring their size along
      const content = new MutationObserver(fit);
      content.observe(this.canvas, { characterData: true, childList: true, subtree: true });
      this.canvas.addEventListener('load', fit, true);
      onCleanup(() => {
        cancelAnimationFrame(frame);
        room.disconnect();
        content.disconnect();
        this.canvas.removeEventListener('load', fit, true);
      });
    });
  }

  private fit(): void {
    const { canvas } = this;
    const { clientWidth, clientHeight } = canvas.parentElement!;
    // without a size of its own it is as large as what it holds
    Object.assign(canvas.style, { inlineSize: '0', blockSize: '0' });
    const extent = { width: canvas.scrollWidth, height: canvas.scrollHeight };
    const { x, y, scale } = fittedPlace(extent, { width: clientWidth, height: clientHeight });
    canvas.style.inlineSize = `${extent.width}px`;
    canvas.style.blockSize = `${extent.height}px`;
    canvas.style.transform = `translate(${x}px, ${y}px) scale(${scale})`;
  }
}
