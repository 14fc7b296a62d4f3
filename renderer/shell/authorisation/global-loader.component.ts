import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { GlobalLoaderService } from './global-loader.service';

/** Three turning rings in the middle of the window while requests run. */
@Component({
  selector: 'vtx-global-loader',
  imports: [TranslocoPipe],
  // As a class of the host it would be drawn with the page, and turn on for good beside one that can't be drawn
  template: `
    <div class="layer" [class.loading]="isLoading()">
      <div class="panel" role="status" [attr.aria-label]="isLoading() ? ('Loading' | transloco) : null">
        <span></span><span></span><span></span>
      </div>
    </div>
  `,
  styleUrl: './global-loader.component.scss',
})
export class GlobalLoaderComponent {
  protected readonly isLoading = toSignal(inject(GlobalLoaderService).isLoading$, { requireSync: true });
}
