import { spawn, type ChildProcess } from 'node:child_process';
import { join } from 'node:path';
import { findChromium, sandboxFlags } from './chromium';
import { DevToolsConnection, type DevToolsSession } from './devtools';
import { DesktopWindows, type DesktopWindow } from './x11-windows';

export interface BrowserSettings {
  userData: string;
  hardwareAcceleration: boolean;
  /** Switches of the command line that are meant for the browser. */
  switches: string[];
}

export interface OpenedPage {
  targetId: string;
  windowId: number;
  session: DevToolsSession;
  /** The window as the desktop knows it; without a display there is none. */
  desktopWindow: DesktopWindow | undefined;
}

type Prepare = (session: DevToolsSession, targetId: string) => Promise<void>;
type Opening = (page: { targetId: string; session: DevToolsSession }) => void;

/** The installed Chromium. Its windows come from a hidden first page, which gives them neither tabs nor address bar. */
export class Browser {
  readonly connection: DevToolsConnection;
  userAgent = '';
  private readonly openings: Opening[] = [];
  private readonly closedPages = new Map<string, () => void>();
  private lastOpening: Promise<unknown> = Promise.resolve();
  private seed: { targetId: string; session: DevToolsSession } | undefined;
  private seedFound: () => void = () => undefined;

  private constructor(
    private readonly process: ChildProcess,
    private readonly desktop: DesktopWindows | undefined,
  ) {
    this.connection = new DevToolsConnection(process);
  }

  static async start(settings: BrowserSettings): Promise<Browser> {
    const program = findChromium();
    if (!program)
      throw new Error('No Chromium found: install the package "chromium", or name one in VANTORIX_CHROMIUM.');
    const flags = [
      '--remote-debugging-pipe',
      `--user-data-dir=${join(settings.userData, 'browser')}`,
      // As the real runtime does. Otherwise all clients of a person remember together what an address has answered
      `--disk-cache-dir=${join(settings.userData, 'browser', 'cache')}`,
      '--app=data:text/html,seed',
      '--test-type',
      '--no-first-run',
      '--no-default-browser-check',
      '--disable-backgrounding-occluded-windows',
      '--disable-web-security',
      '--disable-features=Translate,MediaRouter',
      '--password-store=basic',
      // the virtual screen without a display is smaller than our main window
      ...(isHeadless() ? ['--headless=new', '--screen-info={0,0 1920x1080}'] : ['--window-position=-20000,-20000']),
      // under Wayland nobody could hide or place its windows
      ...(usesX11() ? ['--ozone-platform=x11'] : []),
      ...(settings.hardwareAcceleration ? [] : ['--disable-gpu']),
      ...sandboxFlags(),
      ...settings.switches,
    ];
    const desktop = usesX11() ? await DesktopWindows.connect(process.env['DISPLAY'] ?? '') : undefined;
    const child = spawn(program, flags, { stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'] });
    const browser = new Browser(child, desktop);
    await Promise.race([
      browser.connect(),
      new Promise((_, reject) => {
        child.once('error', reject);
        child.once('exit', (code) => reject(new Error(`${program} ended at its start (exit code ${code})`)));
      }),
    ]);
    (await desktop?.claim())?.hide();
    return browser;
  }

  /** A new window on an empty page, held before anything has run in it until `release`. */
  openPage(prepare: Prepare): Promise<OpenedPage> {
    const opening = this.lastOpening.then(() => this.openNextPage(prepare));
    this.lastOpening = opening.catch(() => undefined);
    return opening;
  }

  private async openNextPage(prepare: Prepare): Promise<OpenedPage> {
    const opened = new Promise<Parameters<Opening>[0]>((resolve) => this.openings.push(resolve));
    const expression = `void window.open('about:blank', '_blank', 'popup,noopener,width=800,height=600')`;
    await this.seedSession.send('Runtime.evaluate', { expression, userGesture: true });
    const { targetId, session } = await opened;
    await prepare(session, targetId);
    await session.send('Runtime.runIfWaitingForDebugger');
    const { windowId } = await this.connection.browser.send('Browser.getWindowForTarget', { targetId });
    return { targetId, windowId, session, desktopWindow: await this.desktop?.claim() };
  }

  get seedSession(): DevToolsSession {
    if (!this.seed) throw new Error('The browser has no first page');
    return this.seed.session;
  }

  onPageClosed(targetId: string, listener: () => void): void {
    this.closedPages.set(targetId, listener);
  }

  onEnd(listener: () => void): void {
    this.process.once('exit', listener);
  }

  /** Lets the browser write what it keeps (local storage, cookies) before it ends. */
  async close(): Promise<void> {
    if (this.process.exitCode !== null) return;
    const ended = new Promise((resolve) => this.process.once('exit', resolve));
    this.connection.browser.tell('Browser.close');
    const impatience = setTimeout(() => this.process.kill(), 3000);
    await ended;
    clearTimeout(impatience);
  }

  private async connect(): Promise<void> {
    const { browser } = this.connection;
    browser.on('Target.attachedToTarget', ({ sessionId, targetInfo }) => {
      const session = this.connection.session(sessionId);
      const { targetId } = targetInfo;
      if (!this.seed && targetInfo.url.startsWith('data:')) {
        this.seed = { targetId, session };
        this.seedFound();
      } else if (targetInfo.type === 'page' && targetInfo.openerId === this.seed?.targetId) {
        this.openings.shift()?.({ targetId, session });
      } else if (targetInfo.type === 'page' && targetInfo.openerId) {
        void this.refuse(session, targetId);
      } else {
        session.tell('Runtime.runIfWaitingForDebugger');
      }
    });
    browser.on('Target.targetDestroyed', ({ targetId }) => {
      this.closedPages.get(targetId)?.();
      this.closedPages.delete(targetId);
    });
    const seedFound = new Promise<void>((resolve) => (this.seedFound = resolve));
    await browser.send('Target.setDiscoverTargets', { discover: true });
    await browser.send('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: true, flatten: true });
    this.userAgent = (await browser.send('Browser.getVersion')).userAgent.replace('Headless', '');
    await seedFound;
  }

  /** A window that a page opened by itself goes before it has asked anything of the network. */
  private async refuse(session: DevToolsSession, targetId: string): Promise<void> {
    session.tell('Fetch.enable');
    await this.connection.browser.send('Target.closeTarget', { targetId }).catch(() => undefined);
    // without this the opening page would wait for ever
    session.tell('Runtime.runIfWaitingForDebugger');
  }
}

export const isHeadless = (): boolean =>
  process.platform === 'linux' && (!process.env['DISPLAY'] || process.env['VANTORIX_HEADLESS'] === '1');

const usesX11 = (): boolean => process.platform === 'linux' && !isHeadless();
