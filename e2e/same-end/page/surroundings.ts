import type { PageClock } from './clock';

/** Numbers that are the same in each run. */
function installRandom(): void {
  let state = 1;
  const next = (): number => {
    state = (Math.imul(state, 1103515245) + 12345) & 0x7fffffff;
    return state / 0x80000000;
  };
  Math.random = next;
  crypto.getRandomValues = <Numbers extends ArrayBufferView | null>(numbers: Numbers): Numbers => {
    if (numbers) {
      const bytes = new Uint8Array(numbers.buffer, numbers.byteOffset, numbers.byteLength);
      for (let place = 0; place < bytes.length; place++) bytes[place] = next() * 256;
    }
    return numbers;
  };
  let count = 0;
  crypto.randomUUID = () => `00000000-0000-4000-a000-${String(++count).padStart(12, '0')}`;
}

/** Scripts arrive in the order in which the page asked for them, and no time passes meanwhile. */
function installLoading(clock: PageClock): void {
  let former: Promise<unknown> = Promise.resolve();
  const load = (start: () => Promise<unknown>): Promise<unknown> => {
    const loading = start();
    const inTurn = former.then(() => loading);
    former = inTurn.catch(() => undefined);
    return clock.hold(inTurn);
  };
  Object.assign(window, { loadInTurn: load });
}

/** A file is looked into beside the page's own work. */
function installFiles(clock: PageClock): void {
  const { text } = Blob.prototype;
  Blob.prototype.text = function (this: Blob) {
    return clock.hold(text.call(this));
  };
}

interface NavigateEvent extends Event {
  destination: { sameDocument: boolean };
}

/** The way back in the browser's history, which it takes beside the page's own work. */
function installHistory(clock: PageClock): { begin(): void } {
  const { navigation } = window as unknown as {
    navigation: {
      currentEntry: { index: number; key: string };
      entries(): { key: string }[];
      addEventListener(name: 'navigate', listener: (event: NavigateEvent) => void): void;
      traverseTo(key: string): { committed: Promise<unknown>; finished: Promise<unknown> };
      back(): object;
      forward(): object;
    };
  };
  // By its key: a long history loses its oldest entries, and the others move up
  let first = navigation.currentEntry.key;
  // The run would end with its page
  navigation.addEventListener('navigate', (event) => {
    if (event.destination.sameDocument) return;
    event.preventDefault();
  });
  history.go = (steps = 0) => {
    const entries = navigation.entries();
    const place = navigation.currentEntry.index + steps;
    const entry = entries[place];
    // What lies before belongs to another run, or to the way in
    if (steps === 0 || !entry || place < entries.findIndex(({ key }) => key === first)) return;
    const { committed, finished } = navigation.traverseTo(entry.key);
    finished.catch(() => undefined);
    void clock.hold(committed.catch(() => undefined));
  };
  history.back = () => history.go(-1);
  history.forward = () => history.go(1);
  for (const way of ['back', 'forward'] as const) {
    navigation[way] = () => {
      history[way]();
      return {};
    };
  }
  return { begin: () => (first = navigation.currentEntry.key) };
}

/** Workers of a few lines, as the page has them, work on the page's own time. */
function installWorker(clock: PageClock): void {
  window.Worker = class extends EventTarget {
    onmessage: ((event: MessageEvent) => void) | null = null;
    private isEnded = false;
    private readonly scope: { onmessage?: (event: { data: unknown }) => void };

    constructor(address: string | URL) {
      super();
      const source = new own.Request();
      source.open('GET', address, false);
      source.send();
      const postMessage = (data: unknown): void => {
        clock.after(1, () => {
          if (!this.isEnded) this.onmessage?.(new MessageEvent('message', { data }));
        });
      };
      this.scope = { onmessage: undefined, postMessage } as typeof this.scope;
      new Function('scope', `with (scope) { ${source.responseText} }`)(this.scope);
    }

    postMessage(data: unknown): void {
      clock.after(1, () => this.scope.onmessage?.({ data }));
    }

    terminate(): void {
      this.isEnded = true;
    }
  } as unknown as typeof Worker;
}

/** The push channel: it opens, greets and says no more. */
function installPush(clock: PageClock): void {
  class QuietSocket {
    static readonly OPEN = 1;
    readyState = 0;
    onopen: (() => void) | null = null;
    onmessage: ((event: { data: string }) => void) | null = null;
    onclose: (() => void) | null = null;

    constructor() {
      const greeting = { type: 'ConnectionEstablished', message: '', payload: { clientUuid: 'client' } };
      clock.after(5, () => {
        this.readyState = 1;
        this.onopen?.();
        this.onmessage?.({ data: JSON.stringify(greeting) });
      });
    }

    send(): void {
      // nobody listens
    }

    close(): void {
      this.readyState = 3;
    }
  }
  window.WebSocket = QuietSocket as unknown as typeof WebSocket;
}

const own = { Request: window.XMLHttpRequest };

/** What the page meets beside its clock and its line: all of it is the same in each run. */
export function installSurroundings(clock: PageClock): { beginHistory: () => void } {
  localStorage.clear();
  sessionStorage.clear();
  installRandom();
  installLoading(clock);
  installFiles(clock);
  const { begin } = installHistory(clock);
  installWorker(clock);
  installPush(clock);
  window.open = () => null;
  window.print = () => undefined;
  // These two the browser would grant now and then, by its own clock
  Element.prototype.requestFullscreen = () => Promise.reject(new TypeError('no click'));
  Object.defineProperty(navigator, 'clipboard', { value: { writeText: () => Promise.resolve() } });
  return { beginHistory: begin };
}
