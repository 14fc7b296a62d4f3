import { Component, computed, inject } from '@angular/core';
import { NotyService } from './noty.service';
import { ToastComponent } from './toast.component';

/** All toasts of the page, newest at the bottom. Placed once, by the root component. */
@Component({
  selector: 'vtx-toasts',
  imports: [ToastComponent],
  template: `
    @for (stack of stacks(); track stack.position) {
      <div [class]="stack.position">
        @for (toast of stack.toasts; track toast.id) {
          <vtx-toast [toast]="toast" />
        }
      </div>
    }
  `,
  styles: `
    div {
      display: flex;
      flex-direction: column;
      gap: var(--vtx-space-2);
      inline-size: min(22rem, calc(100vw - 2rem));
      pointer-events: none;
      position: fixed;
      // Above modals and menus: a message about a refused save belongs to the modal that is still open
      z-index: 1080;
    }

    .toast-bottom-right {
      inset: auto var(--vtx-space-4) calc(var(--vtx-space-4) + var(--vtx-foot-height, 0rem)) auto;
    }

    .toast-top-center {
      inset: calc(var(--vtx-header-height) + var(--vtx-space-2)) auto auto 50%;
      transform: translateX(-50%);
    }
  `,
})
export class ToastsComponent {
  private readonly noty = inject(NotyService);
  protected readonly stacks = computed(() =>
    (['toast-top-center', 'toast-bottom-right'] as const).map((position) => ({
      position,
      toasts: this.noty.toasts().filter((toast) => toast.position === position),
    })),
  );
}
