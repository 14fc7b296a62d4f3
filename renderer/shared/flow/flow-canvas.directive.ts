import { contentChild, DestroyRef, Directive, inject } from '@angular/core';
import { ConnectionWorkerState, FCanvasComponent } from '@foblex/flow';

/**
 * Every canvas of boxes and lines (`<f-flow>`): it shows all of its drawing once that is there, and leaves nothing behind.
 * The library computes lines in a worker of its own for each canvas, and never ends it: with it stayed all that was drawn.
 */
@Directive({
  selector: 'f-flow',
  exportAs: 'vtxFlow',
  host: { class: 'vtx-flow', '(fFullRendered)': 'fit()' },
})
export class FlowCanvasDirective {
  private readonly canvas = contentChild(FCanvasComponent);
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    const worker = inject(ConnectionWorkerState, { self: true });
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(this.timer);
      // A drawing that is still on its way must not start another one
      worker.isDisabled = true;
      worker.dispose();
    });
  }

  /** The library measures the boxes in the frame after it has drawn them. */
  fit(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.canvas()?.fitToScreen({ x: 10, y: 50 }, false), 50);
  }
}
