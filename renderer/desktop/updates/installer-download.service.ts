import { inject, Injectable, signal } from '@angular/core';
import type { FinishedDownload } from '../../../src/bridge/records';
import { DesktopApiToken } from '../../shared/bridge/desktop-api';

/**
 * The download of an installer. It goes on in the host while the user moves between screens, so there is one state of it
 * for the whole page: every screen shows the same progress, and a finished installer is started once.
 */
@Injectable({ providedIn: 'root' })
export class InstallerDownloadService {
  private readonly desktopApi = inject(DesktopApiToken);
  private installAfterDownload = false;

  readonly running = signal(false);
  /** Whole per cent. */
  readonly progress = signal(0);
  readonly failed = signal(false);
  /** Full path of the finished download. */
  readonly file = signal('');

  constructor() {
    this.desktopApi.onUpdateCounter((_event, progress) => this.progress.set(Math.round(progress)));
    this.desktopApi.onDownloadCompleted((_event, download) => this.finish(download));
  }

  start(url: string, installAfterDownload: boolean): void {
    if (this.running()) return;
    this.running.set(true);
    this.progress.set(0);
    this.failed.set(false);
    this.file.set('');
    this.installAfterDownload = installAfterDownload;
    this.desktopApi.download(url);
  }

  private finish({ path, failure }: FinishedDownload): void {
    this.running.set(false);
    if (failure || !path) {
      this.progress.set(0);
      this.failed.set(true);
      return;
    }
    this.file.set(path);
    if (this.installAfterDownload && path.includes('.exe')) this.desktopApi.install(path);
  }
}
