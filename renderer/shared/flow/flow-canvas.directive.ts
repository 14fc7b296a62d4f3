import { contentChild, DestroyRef, Directive, inject } from '@angular/core';
import { ConnectionWorkerState, FCanvasComponent } from '@foblex/flow';

/**
 * Every canvas of boxes and lines (`<f-flow>`): it shows all of its drawing once that is there, and leaves nothing behind.
 * The library computes lines in a worker of its own for each canvas, and never ends it: with it stayed all that was drawn.
 */
@Directive({
  selector: 'f-flow',
  exportAs: 'vtxFlow',
  host: { class: 'vtx-flow', '(fNodesRendered)': 'fit()' },
})
export class FlowCanvasDirective {
  private readonly canvas = contentChild(FCanvasComponent);
  private timer: ReturnType<typeof setTimeout> | undefined;
  private isDrawn = false;
  private wanted = '';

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
    this.isDrawn = true;
    this.later((canvas) => canvas.fitToScreen({ x: 24, y: 50 }, false));
    if (this.wanted) this.show(this.wanted, true);
  }

  /** Its place has another size: what was shown as a whole still is. */
  refit(): void {
    if (this.isDrawn) this.fit();
  }

  /** Brings one box into the middle; in its own size, where the drawing is too small to read it. */
  show(id: string, inOwnSize = false): void {
    // Asked for before there is anything to see
    this.wanted = id;
    if (!this.isDrawn) return;
    this.later((canvas) => (inOwnSize ? canvas.resetScaleAndCenterGroupOrNode(id) : canvas.centerGroupOrNode(id)));
  }

  private later(change: (canvas: FCanvasComponent) => void): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      const canvas = this.canvas();
      if (canvas) change(canvas);
    }, 50);
  }
}
