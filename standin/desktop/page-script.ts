/**
 * What runs inside the pages. The window's bridge script lives in a JavaScript world of its own, as in the real
 * runtime: these two functions connect it with the page's world and with the host. Both are sent to the page as text,
 * so each must be complete in itself.
 */

export interface PreloadSettings {
  /** A random name: the two worlds share no objects, only events of the window. */
  token: string;
  /** The function that the browser offers to the bridge script's world and to no other. */
  binding: string;
  parameters: string[];
  platform: string;
}

/** In the page's own world: builds the objects that the bridge script exposes. */
export function installPageSide(token: string): void {
  type Settle = [resolve: (value: unknown) => void, reject: (error: Error) => void];
  type Answer = { value?: unknown; error?: string; promise?: number };
  const frame = globalThis as unknown as EventTarget & { top: unknown };
  if (frame.top !== frame) return;
  const callbacks: Array<(...parameters: unknown[]) => void> = [];
  const promises = new Map<number, Settle>();
  let answer: Answer = {};
  const call = (object: string, member: string, parameters: unknown[]): unknown => {
    const carried = parameters.map((value) =>
      typeof value === 'function' ? { callback: callbacks.push(value as () => void) - 1 } : { value },
    );
    const detail = JSON.stringify({ object, member, parameters: carried });
    frame.dispatchEvent(new CustomEvent(`${token}:call`, { detail }));
    const { value, error, promise } = answer;
    if (error !== undefined) throw new Error(error);
    if (promise === undefined) return value;
    return new Promise((...settle) => promises.set(promise, settle));
  };
  const listen = (name: string, listener: (content: never) => void) =>
    frame.addEventListener(`${token}:${name}`, (event) => {
      event.stopImmediatePropagation();
      listener(JSON.parse((event as CustomEvent<string>).detail) as never);
    });
  listen('answer', (content: Answer) => (answer = content));
  listen('settle', ({ promise = 0, value, error }: Answer) => {
    const [resolve, reject] = promises.get(promise) ?? [];
    promises.delete(promise);
    if (error === undefined) resolve?.(value);
    else reject?.(new Error(error));
  });
  listen('callback', ({ callback, parameters }: { callback: number; parameters: unknown[] }) =>
    callbacks[callback]?.(...parameters),
  );
  listen('expose', ({ object, members }: { object: string; members: Record<string, { value?: unknown } | null> }) => {
    const exposed: Record<string, unknown> = {};
    for (const [member, content] of Object.entries(members)) {
      exposed[member] = content ? content.value : (...parameters: unknown[]) => call(object, member, parameters);
    }
    Object.defineProperty(frame, object, { value: Object.freeze(exposed), enumerable: true });
  });
}

/** In the bridge script's world: offers `require('electron')` and `process`, then runs the script. */
export function installPreloadSide(settings: PreloadSettings, script: (...scope: unknown[]) => void): void {
  type Listener = (event: unknown, ...parameters: unknown[]) => void;
  type Carried = { value?: unknown; callback?: number };
  const world = globalThis as unknown as EventTarget & Record<string, unknown>;
  if (world['top'] !== world) return;
  const tell = (name: string, content: unknown) =>
    world.dispatchEvent(new CustomEvent(`${settings.token}:${name}`, { detail: JSON.stringify(content) }));
  const textOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

  const send = world[settings.binding] as (text: string) => void;
  const listeners = new Map<string, Listener[]>();
  const invocations = new Map<number, [resolve: (value: unknown) => void, reject: (error: Error) => void]>();
  let lastInvocation = 0;
  // the host calls this: an answer to `invoke`, or a message on a channel
  world[settings.token] = (message: { id?: number; value?: unknown; error?: string; channel?: string }) => {
    if (message.channel !== undefined) {
      for (const listener of listeners.get(message.channel) ?? []) {
        listener({ sender: ipcRenderer }, ...(message.value as unknown[]));
      }
      return;
    }
    const [resolve, reject] = invocations.get(message.id ?? 0) ?? [];
    invocations.delete(message.id ?? 0);
    if (message.error === undefined) resolve?.(message.value);
    else reject?.(new Error(message.error));
  };
  // a value that is missing must arrive as missing, not as null
  const carry = (parameters: unknown[]) => parameters.map((value) => ({ value }));
  const ipcRenderer = {
    send: (channel: string, ...parameters: unknown[]) =>
      send(JSON.stringify({ channel, parameters: carry(parameters) })),
    invoke: (channel: string, ...parameters: unknown[]) =>
      new Promise((...settle) => {
        invocations.set(++lastInvocation, settle);
        send(JSON.stringify({ id: lastInvocation, channel, parameters: carry(parameters) }));
      }),
    on: (channel: string, listener: Listener) => {
      listeners.set(channel, [...(listeners.get(channel) ?? []), listener]);
      return ipcRenderer;
    },
  };

  const exposed = new Map<string, Record<string, unknown>>();
  let lastPromise = 0;
  const contextBridge = {
    exposeInMainWorld: (object: string, api: Record<string, unknown>) => {
      exposed.set(object, api);
      const members = Object.entries(api).map(([member, value]) => {
        if (typeof value === 'function') return [member, null];
        if (value !== null && typeof value === 'object') throw new Error(`${object}.${member}: only plain values`);
        return [member, { value }];
      });
      tell('expose', { object, members: Object.fromEntries(members) });
    },
  };
  world.addEventListener(`${settings.token}:call`, (event) => {
    const { object, member, parameters } = JSON.parse((event as CustomEvent<string>).detail) as {
      object: string;
      member: string;
      parameters: Carried[];
    };
    const received = parameters.map(({ value, callback }) =>
      callback === undefined ? value : (...content: unknown[]) => tell('callback', { callback, parameters: content }),
    );
    try {
      const value = (exposed.get(object)?.[member] as (...parameters: unknown[]) => unknown)(...received);
      if (!(value instanceof Promise)) return void tell('answer', { value });
      const promise = ++lastPromise;
      tell('answer', { promise });
      value.then(
        (result: unknown) => tell('settle', { promise, value: result }),
        (error: unknown) => tell('settle', { promise, error: textOf(error) }),
      );
    } catch (error) {
      tell('answer', { error: textOf(error) });
    }
  });

  send(JSON.stringify({ ready: String(world['location']) }));
  const electron = { contextBridge, ipcRenderer };
  const require = (name: string) => {
    if (name !== 'electron') throw new Error(`A sandboxed bridge script can't load "${name}"`);
    return electron;
  };
  const process = { argv: settings.parameters, platform: settings.platform, contextIsolated: true, sandboxed: true };
  const module = { exports: {} };
  script(require, process, module, module.exports);
}
