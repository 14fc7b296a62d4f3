import { ApplicationRef, ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { NotyService, type Toast } from '../../shared/toasts';

const soon = 100;

/** A remark rather than a failure: of the browser, such as that sizes have changed while it told of them, or of a task that was called off in its own frame. */
const isRemark = (error: unknown): boolean =>
  error instanceof Error && (error.cause instanceof ErrorEvent || error.message === 'executing a cancelled action');

/**
 * What nobody has caught, such as a row that can't be drawn. That ends the drawing of the whole page: loader, header and messages would
 * stay as they are until the next click. So the user is told, and the rest is drawn.
 */
@Injectable()
export class UnexpectedErrors extends ErrorHandler {
  private readonly injector = inject(Injector);
  private timer: ReturnType<typeof setTimeout> | undefined;
  private pause = soon;
  private told: Toast | undefined;

  override handleError(error: unknown): void {
    super.handleError(error);
    if (isRemark(error)) return;
    this.timer ??= setTimeout(() => this.goOn(), this.pause);
  }

  private goOn(): void {
    this.timer = undefined;
    const noty = this.injector.get(NotyService);
    if (!this.told || !noty.toasts().includes(this.told)) {
      noty.genericWarning();
      this.told = noty.toasts().at(-1);
    }
    // The next part can fail, too; one that does so each time leaves time for the user
    this.pause *= 2;
    this.injector.get(ApplicationRef).tick();
    this.pause = soon;
  }
}
