import { Menu, Tray } from 'electron';
import { openInBrowser } from '../application/open-in-browser';
import type { Lifecycle } from '../application/lifecycle';
import { product } from '../bridge/product';
import type { BrandingAssets } from '../bridge/records';
import type { Settings } from '../configuration/settings';
import type { WidgetWindows } from '../widgets/widget-windows';
import type { MainWindow } from '../windows/main-window';
import { trayMenu } from './tray-menu';

/** The icon that stays while the main window is hidden. It appears with the first build, after the first sign-in. */
export class TrayIcon {
  private tray: Tray | undefined;

  constructor(
    private readonly branding: BrandingAssets,
    private readonly settings: Settings,
    private readonly mainWindow: MainWindow,
    private readonly widgets: WidgetWindows,
    private readonly lifecycle: Lifecycle,
  ) {}

  get exists(): boolean {
    return this.tray !== undefined;
  }

  /** The check marks show the profile as it is now, so each change of it builds the menu anew. */
  build(): void {
    this.tray ??= new Tray(this.branding.favicon);
    this.tray.setToolTip(product.title);
    const menu = trayMenu(this.settings.current(), {
      toggleMainWindow: () => this.mainWindow.toggle(),
      toggleWidgets: () => this.widgets.toggleAll(),
      openWebsite: () => {
        const server = this.settings.current().credentials?.path;
        if (server) void openInBrowser(`${server}/a`);
      },
      toggleCloseToTray: () => this.toggle('closeToTray'),
      toggleAutoLogin: () => this.toggle('credentials.remember'),
      openDevTools: () => this.mainWindow.reopenDevTools(),
      quit: () => this.lifecycle.quit(),
    });
    this.tray.setContextMenu(Menu.buildFromTemplate(menu));
  }

  private toggle(keyPath: string): void {
    const profile = this.settings.selectedProfile();
    profile.set(keyPath, profile.get(keyPath) !== true);
    this.build();
  }
}
