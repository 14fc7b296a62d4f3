import { Component, DestroyRef, inject, input, linkedSignal, OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { PushNotificationsService } from '../../shared/push/push-notifications.service';
import { PushMessageType } from '../../shared/push/push-message';
import { isFlagSet } from '../../shared/records';
import { WebSocketsService } from '../../shared/push/web-sockets.service';

/** Tries whether push messages arrive: the desktop has to allow them, and the server's channel has to be open. */
@Component({
  selector: 'vtx-push-test',
  imports: [TranslocoPipe],
  template: `
    <button type="button" class="btn btn-default" (click)="test()">
      <i class="fa-solid fa-bell" aria-hidden="true"></i> {{ 'Test Push notifications' | transloco }}
    </button>
    @if (permitted() === false) {
      <p class="alert alert-danger" role="alert">
        {{ 'No permission for push notification. Enable it in your browser settings!' | transloco }}
      </p>
    }
    @if (sends()) {
      @if (connected()) {
        <p class="alert alert-success" role="status">
          {{ 'Connection to push notification service established successfully' | transloco }}
        </p>
      } @else {
        <p class="alert alert-danger" role="status">
          {{ 'Connection to push notification service is not established' | transloco }}
        </p>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--vtx-space-2);
      justify-items: start;
    }
    p {
      margin: 0;
    }
  `,
})
export class PushTestComponent implements OnInit {
  /** Else only the desktop's permission is asked for. */
  readonly sends = input(false);
  /** Whether the contact gets push messages; what a try has told ends with them. */
  readonly setting = input<unknown>();
  private readonly channel = inject(WebSocketsService);
  private readonly desktop = inject(PushNotificationsService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly connected = toSignal(this.channel.isConnected$, { requireSync: true });
  /** Nothing until the first try. */
  protected readonly permitted = linkedSignal<unknown, boolean | undefined>({
    source: this.setting,
    computation: (setting, before) => (isFlagSet(setting) ? before?.value : undefined),
  });

  ngOnInit(): void {
    if (!this.sends()) return;
    this.channel.acquire();
    this.destroyRef.onDestroy(() => this.channel.release());
    this.channel.connect();
  }

  protected test(): void {
    this.permitted.set(this.desktop.hasPermission());
    if (!this.sends() || !this.connected() || !this.permitted()) return;
    this.channel.send({
      type: PushMessageType.TestPushNotification,
      message: 'This is a test message',
      payload: { title: 'Test', icon: '/img/push_notifications/wh/ServicePushIconUNKNOWN.png' },
    });
  }
}
