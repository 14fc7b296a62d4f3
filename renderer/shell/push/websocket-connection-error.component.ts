import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { TooltipDirective } from '../../shared/overlays';
import { WebSocketsService } from '../../shared/push/web-sockets.service';

@Component({
  selector: 'vtx-websocket-connection-error',
  imports: [TooltipDirective, TranslocoPipe],
  template: `
    @if (hasFailed()) {
      <button
        type="button"
        class="btn btn-sm btn-outline-danger"
        [vtxTooltip]="'Connection to the push server lost. Notifications come again once it is back.' | transloco"
        [attr.aria-label]="'Connection to the push server lost. Notifications come again once it is back.' | transloco"
      >
        <i class="fa-solid fa-plug-circle-xmark" aria-hidden="true"></i>
      </button>
    }
  `,
  styles: `
    button {
      animation: pulse 2s 3;

      &:hover {
        animation: none;
      }
    }

    @keyframes pulse {
      from {
        box-shadow: 0 0 0 0 color-mix(in srgb, var(--vtx-state-critical) 60%, transparent);
      }

      to {
        box-shadow: 0 0 0 8px transparent;
      }
    }
  `,
})
export class WebsocketConnectionErrorComponent {
  protected readonly hasFailed = toSignal(inject(WebSocketsService).connectionError$, { requireSync: true });
}
