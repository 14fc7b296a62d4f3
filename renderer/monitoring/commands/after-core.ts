import { DestroyRef, inject } from '@angular/core';

/** What the monitoring core needs to work through its queue: a reload before that still shows the old state. */
export const timeForCore = 5000;

/**
 * Answers a function that does the step once the core has had its time, each time it is called. What is still waiting
 * ends with the component.
 */
export function afterCore(step: () => void): () => void {
  const destroyRef = inject(DestroyRef);
  const timers = new Set<ReturnType<typeof setTimeout>>();
  destroyRef.onDestroy(() => timers.forEach(clearTimeout));
  return () => {
    if (destroyRef.destroyed) return;
    const timer = setTimeout(() => {
      timers.delete(timer);
      step();
    }, timeForCore);
    timers.add(timer);
  };
}
