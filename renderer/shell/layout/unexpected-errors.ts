import { ApplicationRef, ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { NotyService, type Toast } from '../../shared/toasts';

const soon = 100;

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
    // Without an error of its own it is a remark of the browser, such as that sizes have changed while it told of them
    if (error instanceof Error && error.cause instanceof ErrorEvent) return;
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
