import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Asks the desktop whether notifications may be shown. */
@Injectable({ providedIn: 'root' })
export class PushNotificationsService {
  private granted: boolean | undefined;
  private readonly announcements = new Subject<true>();
  /** Yields each time the permission is found granted. */
  readonly hasPermissionObservable$ = this.announcements.asObservable();

  checkBrowserSupport(): boolean {
    if ('Notification' in window) return true;
    console.warn('Browser does not support Notifications');
    return false;
  }

  checkPermissions(): void {
    if (Notification.permission === 'granted') {
      this.announce();
    } else if (Notification.permission !== 'denied') {
      void Notification.requestPermission().then((answer) => {
        if (answer === 'granted') this.announce();
      });
    }
  }

  hasPermission(): boolean {
    if (this.granted === undefined) this.checkPermissions();
    return this.granted === true;
  }

  private announce(): void {
    this.granted = true;
    this.announcements.next(true);
  }
}
