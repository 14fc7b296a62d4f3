import { spawn } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { Browser } from './browser';
import { BrowserWindow } from './browser-window';
import { Downloads } from './downloads';
import { runtime } from './runtime';
import { screen } from './screen';
import { defaultSession } from './session';
import { takeInstanceLock } from './single-instance';
import { PreventableEvent, strict, StrictEmitter } from './strict';

// "activate" comes only on macOS
const events = [
  'before-quit',
  'window-all-closed',
  'second-instance',
  'web-contents-created',
  'certificate-error',
  'activate',
];

class Application extends StrictEmitter {
  readonly isPackaged = false;
  private readonly name: string;
  private hardwareAcceleration = true;
  private starting: Promise<void> | undefined;
  private ready = false;
  private quitting = false;
  private relaunch_: string[] | undefined;

  constructor() {
    super('app', events);
    const description = findDescription(dirname(resolve(process.argv[1] ?? '.')));
    this.name = description.productName ?? description.name ?? 'Electron';
  }

  /** Switches for the browser. Those on the host's own command line are known, but only some are handed on. */
  readonly commandLine = strict(
    {
      getSwitchValue: (name: string): string => this.switches.get(name) ?? givenSwitch(name) ?? '',
      appendSwitch: (name: string, value: string): void => {
        if (this.starting) throw new Error(`The switch ${name} counts only before the application is ready`);
        this.switches.set(name, value);
      },
    },
    'app.commandLine',
  );
  private readonly switches = new Map<string, string>();

  isReady = () => this.ready;

  getPath(name: string): string {
    const appData = process.env['XDG_CONFIG_HOME'] || join(homedir(), '.config');
    if (name === 'appData') return appData;
    if (name === 'userData') return process.env['VANTORIX_USER_DATA'] || join(appData, this.name);
    if (name === 'downloads') return downloadsFolder(appData);
    throw new Error(`The stand-in for the desktop runtime knows no folder "${name}"`);
  }

  disableHardwareAcceleration(): void {
    if (this.starting)
      throw new Error('Hardware acceleration can only be switched off before the application is ready');
    this.hardwareAcceleration = false;
  }

  requestSingleInstanceLock = (): boolean =>
    takeInstanceLock(this.getPath('userData'), ({ parameters, folder }) =>
      this.emit('second-instance', {}, parameters, folder, undefined),
    );

  whenReady(): Promise<void> {
    return (this.starting ??= this.start());
  }

  relaunch({ args = process.argv.slice(1) }: { args?: string[] } = {}): void {
    this.relaunch_ = args;
  }

  /** Windows may refuse to close; then the application stays. */
  quit(): void {
    if (this.quitting) return;
    const event = new PreventableEvent();
    this.emit('before-quit', event);
    if (event.defaultPrevented) return;
    this.quitting = true;
    for (const window of BrowserWindow.getAllWindows()) window.close();
    if (BrowserWindow.getAllWindows().length > 0) {
      this.quitting = false;
      return;
    }
    this.exit(0);
  }

  exit(code = 0): void {
    this.quitting = true;
    for (const window of BrowserWindow.getAllWindows()) window.destroy();
    const end = () => {
      if (this.relaunch_) {
        const parameters = [...process.execArgv, ...this.relaunch_];
        spawn(process.execPath, parameters, { detached: true, stdio: 'inherit' }).unref();
      }
      process.exit(code);
    };
    if (this.ready) void runtime.browser().close().finally(end);
    else end();
  }

  private async start(): Promise<void> {
    // the host's first module still sets what counts before the start
    await new Promise((done) => setImmediate(done));
    const browser = await Browser.start({
      userData: this.getPath('userData'),
      hardwareAcceleration: this.hardwareAcceleration,
      switches: [
        ...process.argv.filter((text) => text.startsWith('--remote-debugging-port=')),
        ...[...this.switches].map(([name, value]) => `--${name}=${value}`),
      ],
    });
    const downloads = new Downloads(this.getPath('downloads'), this.getPath('userData'), (...download) =>
      defaultSession.emit('will-download', ...download),
    );
    runtime.browser = () => browser;
    runtime.downloads = () => downloads;
    runtime.certificateError = (contents, url, error, certificate, answer) => {
      const event = new PreventableEvent();
      this.emit('certificate-error', event, contents, url, error, certificate, answer, true);
      if (!event.defaultPrevented) answer(false);
    };
    runtime.pageCreated = (contents) => void this.emit('web-contents-created', {}, contents);
    runtime.windowClosed = () => {
      if (!this.quitting && BrowserWindow.getAllWindows().length === 0) this.windowsClosed();
    };
    browser.onEnd(() => {
      if (this.quitting) return;
      console.error('The browser behind the windows has ended');
      process.exit(1);
    });
    await Promise.all([screen.read(browser), downloads.watchPages(browser)]);
    this.ready = true;
  }

  private windowsClosed(): void {
    if (this.listenerCount('window-all-closed') === 0) this.quit();
    else this.emit('window-all-closed');
  }
}

const givenSwitch = (name: string): string | undefined =>
  process.argv.find((text) => text.startsWith(`--${name}=`))?.slice(name.length + 3);

interface Description {
  name?: string;
  productName?: string;
}

/** The package that the started script belongs to. */
function findDescription(folder: string): Description {
  const file = join(folder, 'package.json');
  if (existsSync(file)) return JSON.parse(readFileSync(file, 'utf8')) as Description;
  return dirname(folder) === folder ? {} : findDescription(dirname(folder));
}

/** Where the desktop's own settings put downloads. */
function downloadsFolder(configuration: string): string {
  const file = join(configuration, 'user-dirs.dirs');
  const setting = existsSync(file) ? /^XDG_DOWNLOAD_DIR="(.+)"$/m.exec(readFileSync(file, 'utf8'))?.[1] : undefined;
  return setting?.replace('$HOME', homedir()) ?? join(homedir(), 'Downloads');
}

export const app = new Application();
