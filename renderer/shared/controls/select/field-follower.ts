import type { OverlayRef, ScrollStrategy } from '@angular/cdk/overlay';

/** Keeps the options at their field, which grows with what is chosen, as they do with what is found. */
export class FieldFollower implements ScrollStrategy {
  private overlay: OverlayRef | undefined;
  private ended: AbortController | undefined;
  private observer: ResizeObserver | undefined;

  constructor(private readonly field: HTMLElement) {}

  attach(overlay: OverlayRef): void {
    this.overlay = overlay;
  }

  enable(): void {
    const { field } = this;
    const overlay = this.overlay!;
    const panel = overlay.overlayElement;
    const align = (): void => {
      overlay.updateSize({ width: field.getBoundingClientRect().width });
      overlay.updatePosition();
    };
    this.ended = new AbortController();
    // Whatever lies around them can be scrolled, and the CDK knows of the window alone
    const scrolled = ({ target }: Event): void => void (panel.contains(target as Node) || align());
    document.addEventListener('scroll', scrolled, { capture: true, passive: true, signal: this.ended.signal });
    if (typeof ResizeObserver === 'undefined') return;
    this.observer = new ResizeObserver(align);
    for (const element of [field, panel]) this.observer.observe(element);
  }

  disable(): void {
    this.ended?.abort();
    this.observer?.disconnect();
  }
}
