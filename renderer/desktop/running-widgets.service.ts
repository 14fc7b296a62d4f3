import { inject, Injectable, signal } from '@angular/core';
import { DesktopApiToken } from '../shared/bridge/desktop-api';

/**
 * Which status widgets have a window. One instance for the page's life, because the bridge keeps every listener for as
 * long as the page lives.
 */
@Injectable({ providedIn: 'root' })
export class RunningWidgetsService {
  private readonly desktopApi = inject(DesktopApiToken);
  private readonly running = signal<readonly string[]>([]);
  readonly keys = this.running.asReadonly();

  constructor() {
    this.desktopApi.onWidgetClose((_event, keys) => this.running.set(JSON.parse(keys) as string[]));
  }

  async refresh(): Promise<readonly string[]> {
    this.running.set(JSON.parse(await this.desktopApi.getRunningCustomWidgets()) as string[]);
    return this.running();
  }

  /** Shown at once; the host's own list follows. */
  start(key: string): void {
    this.running.update((keys) => (keys.includes(key) ? keys : [...keys, key]));
    this.desktopApi.startCustomWidget(key).catch(() => this.refresh());
  }

  stop(key: string): void {
    this.running.update((keys) => keys.filter((other) => other !== key));
    this.desktopApi.closeSingleCustomWidget(key).catch(() => this.refresh());
  }
}
