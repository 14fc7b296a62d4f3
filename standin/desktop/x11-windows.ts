import type { BrowserWindowConstructorOptions } from 'electron';
import x11, { type XClient } from 'x11';

const atomNames = [
  '_MOTIF_WM_HINTS',
  '_NET_ACTIVE_WINDOW',
  '_NET_WM_STATE',
  '_NET_WM_USER_TIME',
  '_NET_WM_STATE_ABOVE',
  '_NET_WM_STATE_SKIP_TASKBAR',
] as const;
type Atoms = Record<(typeof atomNames)[number], number>;

const clientMessage = 33;
const numbers = (...values: number[]) => Buffer.from(Uint32Array.from(values).buffer);

/**
 * Tells the window manager to leave the window where it is, how small it may become, and that its position is that of
 * the content, not of the frame: else it would wander by the frame's width at each start.
 */
function sizeHints({ minWidth = 0, minHeight = 0 }: BrowserWindowConstructorOptions): Buffer {
  const positionByUs = 1;
  const positionByProgram = 4;
  const smallest = 16;
  const gravity = 512;
  const flags = positionByUs | positionByProgram | smallest | gravity;
  const staticGravity = 10;
  return numbers(flags, 0, 0, 0, 0, minWidth, minHeight, ...Array<number>(10).fill(0), staticGravity);
}

/** What the DevTools protocol can't do with windows: hide them, take their frame away and keep them above others. */
export class DesktopWindows {
  private readonly found: number[] = [];
  private waiting: ((window: number) => void) | undefined;

  private constructor(
    readonly client: XClient,
    readonly root: number,
    readonly atoms: Atoms,
  ) {
    client.on('error', () => undefined);
    client.on('event', ({ name, wid, overrideRedirect }) => {
      if (name === 'CreateNotify' && !overrideRedirect) this.examine(wid, 20);
    });
    client.ChangeWindowAttributes(root, { eventMask: x11.eventMask.SubstructureNotify });
  }

  static async connect(display: string): Promise<DesktopWindows> {
    const { client, screen } = await new Promise<Parameters<Parameters<typeof x11.createClient>[1]>[1]>(
      (resolve, reject) =>
        x11.createClient({ display }, (error, content) => (error ? reject(error) : resolve(content))),
    );
    const atoms = await Promise.all(
      atomNames.map(
        (name) =>
          new Promise<[string, number]>((resolve, reject) =>
            client.InternAtom(false, name, (error, atom) => (error ? reject(error) : resolve([name, atom]))),
          ),
      ),
    );
    return new DesktopWindows(client, screen[0]?.root ?? 0, Object.fromEntries(atoms) as Atoms);
  }

  /** The window that the browser has just opened; it opens one after the other. */
  async claim(): Promise<DesktopWindow> {
    const window = this.found.shift() ?? (await new Promise<number>((resolve) => (this.waiting = resolve)));
    return new DesktopWindow(this, window);
  }

  /** The browser names the kind of a window a moment after its creation. Its helper windows never get this name. */
  private examine(window: number, tries: number): void {
    const { WM_CLASS: name = 0, STRING: type = 0 } = this.client.atoms;
    this.client.GetProperty(0, window, name, type, 0, 100, (error, content) => {
      if (error) return;
      if (/Chromium-browser|Google-chrome/i.test(content.data.toString())) {
        const { waiting } = this;
        this.waiting = undefined;
        if (waiting) waiting(window);
        else this.found.push(window);
      } else if (tries > 0) {
        setTimeout(() => this.examine(window, tries - 1), 25);
      }
    });
  }
}

export class DesktopWindow {
  private options: BrowserWindowConstructorOptions = {};

  constructor(
    private readonly desktop: DesktopWindows,
    private readonly id: number,
  ) {}

  /** Window managers read a window's dress when it appears. */
  dress(options: BrowserWindowConstructorOptions): void {
    this.options = options;
  }

  hide(): void {
    this.desktop.client.UnmapWindow(this.id);
  }

  show(withFocus: boolean): void {
    const { client, atoms } = this.desktop;
    const { frame = true, alwaysOnTop = false, skipTaskbar = false } = this.options;
    const { CARDINAL: cardinal = 0, ATOM: atom = 0 } = client.atoms;
    const states = [
      ...(alwaysOnTop ? [atoms._NET_WM_STATE_ABOVE] : []),
      ...(skipTaskbar ? [atoms._NET_WM_STATE_SKIP_TASKBAR] : []),
    ];
    const { WM_NORMAL_HINTS: hints = 0, WM_SIZE_HINTS: hintsType = 0 } = client.atoms;
    client.ChangeProperty(0, this.id, hints, hintsType, 32, sizeHints(this.options));
    const decorations = 2;
    client.ChangeProperty(
      0,
      this.id,
      atoms._MOTIF_WM_HINTS,
      atoms._MOTIF_WM_HINTS,
      32,
      numbers(decorations, 0, frame ? 1 : 0, 0, 0),
    );
    client.ChangeProperty(0, this.id, atoms._NET_WM_STATE, atom, 32, numbers(...states));
    // the time 0 says that the window comes without the user asking for it
    if (!withFocus) client.ChangeProperty(0, this.id, atoms._NET_WM_USER_TIME, cardinal, 32, numbers(0));
    client.MapWindow(this.id);
  }

  focus(): void {
    const { client, atoms, root } = this.desktop;
    const event = Buffer.alloc(32);
    event.writeUInt8(clientMessage, 0);
    event.writeUInt8(32, 1);
    event.writeUInt32LE(this.id, 4);
    event.writeUInt32LE(atoms._NET_ACTIVE_WINDOW, 8);
    // as from a pager: window managers refuse applications that take the focus by themselves
    event.writeUInt32LE(2, 12);
    client.SendEvent(root, false, x11.eventMask.SubstructureNotify | x11.eventMask.SubstructureRedirect, event);
  }
}
