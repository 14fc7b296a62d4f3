import { dialog, shell } from 'electron';
import { spawn } from 'node:child_process';
import type { Lifecycle } from '../application/lifecycle';
import { product } from '../bridge/product';
import type { InstallerDownloads } from './installer-downloads';
import { readSignature, refusalOf } from './signature';

/** Starts a downloaded installer and makes room for it. */
export class Installer {
  constructor(
    private readonly downloads: InstallerDownloads,
    private readonly lifecycle: Lifecycle,
  ) {}

  async install(path: string): Promise<void> {
    if (!this.downloads.isCompleted(path)) return;
    const refusal = refusalOf(...(await Promise.all([readSignature(path), readSignature(process.execPath)])));
    if (refusal) return this.leave(path, refusal);
    const installer = spawn(path, [], { detached: true, stdio: 'ignore' });
    installer.once('error', (error) => void this.startWithDesktop(path, error));
    installer.once('spawn', () => {
      installer.unref();
      this.quitSoon();
    });
  }

  /** An installer that needs an administrator can only be started by the desktop, which asks for one. */
  private async startWithDesktop(path: string, error: Error): Promise<void> {
    if ((await shell.openPath(path)) === '') this.quitSoon();
    else await this.leave(path, error.message);
  }

  private quitSoon(): void {
    setTimeout(() => this.lifecycle.quit(), 1000);
  }

  private async leave(path: string, reason: string): Promise<void> {
    console.error(`The installer ${path} was not started: ${reason}`);
    shell.showItemInFolder(path);
    await dialog.showMessageBox({
      type: 'warning',
      title: product.title,
      message: 'The downloaded installer was not started.',
      detail: `${reason}\nIt was kept: ${path}`,
      buttons: ['OK'],
    });
  }
}
