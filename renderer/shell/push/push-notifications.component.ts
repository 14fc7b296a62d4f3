import { Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { filter, Subscription, switchMap } from 'rxjs';
import { DesktopApiToken } from '../../shared/bridge/desktop-api';
import { DesktopBridgeService } from '../../shared/bridge/desktop-bridge.service';
import { AuthService } from '../../shared/session/auth.service';
import { notificationTarget, PushMessage, PushMessageType } from '../../shared/push/push-message';
import { PushNotificationsService } from '../../shared/push/push-notifications.service';
import { WebSocketsService } from '../../shared/push/web-sockets.service';

/** Turns the server's notifications into the desktop's, when the profile wants them. Draws nothing. */
@Component({ selector: 'vtx-push-notifications', template: '' })
export class PushNotificationsComponent {
  private readonly auth = inject(AuthService);
  private readonly desktopApi = inject(DesktopApiToken);
  private readonly notifications = inject(PushNotificationsService);
  private readonly router = inject(Router);
  private readonly webSockets = inject(WebSocketsService);
  private following: Subscription | undefined;

  constructor() {
    const bridge = inject(DesktopBridgeService);
    this.notifications.hasPermissionObservable$
      .pipe(
        filter(() => this.notifications.hasPermission()),
        switchMap(() => bridge.getSettingsVal('enablePushNotifications')),
        takeUntilDestroyed(),
      )
      .subscribe((enabled) => (enabled === true ? this.connect() : this.disconnect()));
    if (this.notifications.checkBrowserSupport()) this.notifications.checkPermissions();
    this.webSockets.acquire();
    inject(DestroyRef).onDestroy(() => {
      this.following?.unsubscribe();
      this.webSockets.release();
    });
  }

  private connect(): void {
    this.webSockets.connect();
    if (this.following) return;
    this.following = this.webSockets.messages$
      .pipe(filter((message) => message.type === PushMessageType.ProcessPushNotification))
      .subscribe((message) => this.show(message));
    this.following.add(
      this.webSockets.isConnected$.pipe(filter((connected) => connected)).subscribe(() =>
        this.webSockets.send({
          type: PushMessageType.RegisterBrowserPushNotification,
          message: '',
          payload: {},
        }),
      ),
    );
  }

  /** Runs with each change of the settings: others can use the channel while push messages are off. */
  private disconnect(): void {
    if (!this.following) return;
    this.webSockets.disconnect();
    this.following.unsubscribe();
    this.following = undefined;
  }

  private show({ message, payload }: PushMessage): void {
    if (!payload) return;
    const icon = payload['icon'];
    const notification = new Notification(String(payload['title'] ?? ''), {
      body: message,
      ...(typeof icon === 'string' && icon !== '' ? { icon: this.auth.serverURL + icon } : {}),
    });
    const target = notificationTarget(payload);
    if (!target) return;
    notification.onclick = (event) => {
      event.preventDefault();
      void this.router.navigateByUrl(target);
      this.desktopApi.sendMain('showMainWindow');
    };
  }
}
