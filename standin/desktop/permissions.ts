import type { Session } from 'electron';
import type { Browser } from './browser';

type CheckHandler = NonNullable<Parameters<Session['setPermissionCheckHandler']>[0]>;
type RequestHandler = NonNullable<Parameters<Session['setPermissionRequestHandler']>[0]>;

/** The runtime's names and the browser's. */
const names = { notifications: 'notifications', 'clipboard-sanitized-write': 'clipboard-write' } as const;

/** What the host lets pages do. Without its handlers everything is granted, as in the real runtime. */
export class Permissions {
  private check: CheckHandler = () => true;
  private request: RequestHandler = (_contents, _permission, answer) => answer(true);

  setPermissionCheckHandler = (handler: CheckHandler) => void (this.check = handler);
  setPermissionRequestHandler = (handler: RequestHandler) => void (this.request = handler);

  /** The browser keeps one answer for all pages, so what one of ours was granted stays. */
  applyTo(browser: Browser, requestingUrl: string): void {
    for (const [permission, name] of Object.entries(names)) {
      const details = { isMainFrame: true, requestingUrl };
      if (!this.check(null, permission as keyof typeof names, requestingUrl, details)) continue;
      browser.connection.browser.tell('Browser.setPermission', { permission: { name }, setting: 'granted' });
    }
  }

  /** Whether a page may start the program that stands behind an address such as "ssh:". */
  mayOpenExternally(externalURL: string, requestingUrl: string, isMainFrame: boolean): Promise<boolean> {
    return new Promise((answer) =>
      this.request(undefined as never, 'openExternal', answer, { externalURL, requestingUrl, isMainFrame }),
    );
  }
}
