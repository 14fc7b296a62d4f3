import type { HostFolders } from '../application/folders';
import type { Lifecycle } from '../application/lifecycle';
import type { Pages } from '../application/pages';
import type { StartAtLogin } from '../application/start-at-login';
import type { BrandingAssets } from '../bridge/records';
import type { Settings } from '../configuration/settings';
import type { CertificateTrust } from '../security/certificate-trust';
import type { TrayIcon } from '../tray/tray-icon';
import type { InstallerDownloads } from '../updates/installer-downloads';
import type { Installer } from '../updates/installer';
import type { WidgetWindows } from '../widgets/widget-windows';
import type { MainWindow } from '../windows/main-window';

/** The parts of the running host, as the bridge handlers reach them. */
export interface Host {
  folders: HostFolders;
  pages: Pages;
  branding: BrandingAssets;
  settings: Settings;
  lifecycle: Lifecycle;
  mainWindow: MainWindow;
  widgets: WidgetWindows;
  tray: TrayIcon;
  startAtLogin: StartAtLogin;
  downloads: InstallerDownloads;
  installer: Installer;
  certificates: CertificateTrust;
  /** What the signed-in page sends as its Authorization header. */
  authorization: string;
}
