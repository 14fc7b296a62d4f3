import { afterNextRender, computed, DestroyRef, ElementRef, inject, Signal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LayoutService, Theme } from '../session/layout.service';

export interface Size {
  width: number;
  height: number;
}

export interface ChartSurface {
  element: HTMLElement;
  theme: Signal<Theme>;
  /** Undefined while the element takes no room: then there is nothing to draw. */
  size: Signal<Size | undefined>;
}

/** What every drawing follows: the room its element has, and the page's theme. */
export function injectChartSurface(): ChartSurface {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const theme = toSignal(inject(LayoutService).theme$, { requireSync: true });
  const width = signal(0);
  const height = signal(0);
  const destroyRef = inject(DestroyRef);
  afterNextRender(() => {
    // Pages without a layout, as in tests, have no observers either
    if (typeof ResizeObserver === 'undefined') return;
    const observer = new ResizeObserver(() => {
      width.set(element.clientWidth);
      height.set(element.clientHeight);
    });
    observer.observe(element);
    destroyRef.onDestroy(() => observer.disconnect());
  });
  const size = computed(() => (width() > 0 && height() > 0 ? { width: width(), height: height() } : undefined));
  return { element, theme, size };
}
