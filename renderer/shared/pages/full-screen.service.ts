import { DestroyRef, DOCUMENT, inject, Injectable, signal } from '@angular/core';

/**
 * The page alone on the whole screen, without menu and header: for walls and rotations. Modals, menus and toasts work as
 * ever. Screens get it by `injectFullScreen`.
 */
@Injectable({ providedIn: 'root' })
export class FullScreen {
  private readonly document = inject(DOCUMENT);
  private readonly on = signal(false);
  readonly isOn = this.on.asReadonly();
  /** Open pages that offer it, and whoever holds it. */
  private holders = 0;

  constructor() {
    // Escape ends it without asking anybody
    this.document.addEventListener('fullscreenchange', () => {
      if (!this.document.fullscreenElement) this.on.set(false);
    });
  }

  enter(): void {
    if (this.on()) return;
    this.on.set(true);
    // Refused unless the user has just clicked; the page then still has the window for itself
    void this.document.documentElement.requestFullscreen?.().catch(() => undefined);
  }

  leave(): void {
    this.on.set(false);
    if (this.document.fullscreenElement) void this.document.exitFullscreen().catch(() => undefined);
  }

  toggle(): void {
    if (this.on()) this.leave();
    else this.enter();
  }

  /**
   * Answers how the page closes. It ends with the last page that offers it: the next map of a rotation takes it over. Whoever
   * is only away for a moment holds it, too.
   */
  hold(): () => void {
    this.holders++;
    return () => {
      this.holders--;
      queueMicrotask(() => {
        if (this.holders === 0 && this.on()) this.leave();
      });
    };
  }
}

/** For screens that can be shown full screen: it ends when the user goes on to one that can't. */
export function injectFullScreen(): FullScreen {
  const fullScreen = inject(FullScreen);
  inject(DestroyRef).onDestroy(fullScreen.hold());
  return fullScreen;
}
