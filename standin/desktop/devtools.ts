import type { ChildProcess } from 'node:child_process';
import { EventEmitter } from 'node:events';
import type { Readable, Writable } from 'node:stream';
import type { Protocol } from 'devtools-protocol';

type Commands = Protocol.CommandParameters;
type Answers = Protocol.CommandReturnValues;
type Events = Protocol.Events;

interface Message {
  id?: number;
  sessionId?: string;
  method?: string;
  params?: unknown;
  result?: unknown;
  error?: { message: string };
}

interface Waiting {
  method: string;
  resolve(result: unknown): void;
  reject(error: Error): void;
}

/** Talks to the browser, or to one page, frame or worker of it. */
export class DevToolsSession {
  private readonly events = new EventEmitter();

  constructor(
    private readonly connection: DevToolsConnection,
    readonly id?: string,
  ) {}

  send<Method extends keyof Commands>(method: Method, parameters?: Commands[Method]): Promise<Answers[Method]> {
    return this.connection.send(method, parameters, this.id) as Promise<Answers[Method]>;
  }

  /** For commands whose failure only says that the page has gone in the meantime. */
  tell<Method extends keyof Commands>(method: Method, parameters?: Commands[Method]): void {
    this.send(method, parameters).catch(() => undefined);
  }

  on<Name extends keyof Events>(name: Name, listener: (content: Events[Name]) => void): void {
    this.events.on(name, listener);
  }

  emit(name: string, content: unknown): void {
    this.events.emit(name, content);
  }
}

/** The browser's DevTools protocol over the pipe pair that it was started with: messages end with a zero byte. */
export class DevToolsConnection {
  readonly browser = new DevToolsSession(this);
  private readonly sessions = new Map<string, DevToolsSession>();
  private readonly waiting = new Map<number, Waiting>();
  private readonly toBrowser: Writable;
  private lastId = 0;

  constructor(process: ChildProcess) {
    this.toBrowser = process.stdio[3] as Writable;
    this.toBrowser.on('error', () => undefined);
    const fromBrowser = process.stdio[4] as Readable;
    fromBrowser.setEncoding('utf8');
    let rest = '';
    fromBrowser.on('data', (text: string) => {
      const messages = text.split('\0');
      messages[0] = rest + messages[0];
      rest = messages.pop() ?? '';
      for (const message of messages) this.receive(JSON.parse(message) as Message);
    });
    fromBrowser.on('close', () => {
      for (const { method, reject } of this.waiting.values()) reject(new Error(`${method}: the browser has ended`));
      this.waiting.clear();
    });
  }

  session(id: string): DevToolsSession {
    const known = this.sessions.get(id) ?? new DevToolsSession(this, id);
    this.sessions.set(id, known);
    return known;
  }

  forget(id: string): void {
    this.sessions.delete(id);
  }

  send(method: string, parameters: unknown, sessionId: string | undefined): Promise<unknown> {
    const id = ++this.lastId;
    return new Promise((resolve, reject) => {
      this.waiting.set(id, { method, resolve, reject });
      this.toBrowser.write(`${JSON.stringify({ id, method, params: parameters ?? {}, sessionId })}\0`);
    });
  }

  private receive(message: Message): void {
    if (message.id === undefined) {
      const session = message.sessionId ? this.sessions.get(message.sessionId) : this.browser;
      session?.emit(message.method ?? '', message.params);
      return;
    }
    const waiting = this.waiting.get(message.id);
    this.waiting.delete(message.id);
    if (message.error) waiting?.reject(new Error(`${waiting.method}: ${message.error.message}`));
    else waiting?.resolve(message.result);
  }
}
