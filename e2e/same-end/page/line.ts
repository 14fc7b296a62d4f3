import type { PageClock } from './clock';
import type { Answer } from './sample-server';

/** How long a request is on its way to the server, and its answer on the way back, in milliseconds. */
export interface Fate {
  there: number;
  back: number;
}

export interface Passage {
  method: string;
  /** The address without the server. */
  question: string;
  /** "POST /hosts/add.json 2": the second one of its kind. */
  name: string;
  sent: number;
  answered: number;
  /** What the server said; 0 before. */
  status: number;
}

/**
 * Lists and selects ask with long filters, which don't fit into an address; so does the search for a device's interfaces. The
 * index of settings takes these.
 */
export const isSave = ({ method, name }: Pick<Passage, 'method' | 'name'>): boolean =>
  method !== 'GET' && !/(?<!settings)\/(index|(load|execute)\w*)\b/i.test(name);

export interface Asked {
  method: string;
  address: URL;
  headers: Record<string, string>;
  body: unknown;
}

/** By its name, and by what it says: so it has the same fate also when others aren't sent before it. */
export type FateOf = (name: string, content: string) => Fate;

type Serve = (asked: Asked) => Answer;

/** The line between the page and the server. What the page has sent reaches the server, also when it waits no more. */
export class Line {
  underWay = 0;
  /** All that is sent from now on is answered at once. */
  isQuick = false;
  hasSaved = false;
  /** When something was last sent or answered. */
  lastChange = 0;
  /** Those of the present series. */
  passages: Passage[] = [];
  private readonly counts = new Map<string, number>();

  constructor(
    private readonly clock: PageClock,
    private fateOf: FateOf,
    private readonly serve: Serve,
  ) {}

  /** Counts anew, so that a series has the same fates also when none has been before it. */
  begin(fateOf: FateOf): void {
    this.fateOf = fateOf;
    this.isQuick = false;
    this.passages = [];
    this.counts.clear();
  }

  send(asked: Asked, receive: (answer: Answer) => void): void {
    const { method, address, body } = asked;
    const question = address.pathname + address.search;
    const name = this.counted(`${method} ${address.pathname}`);
    const content = this.counted(`${method} ${question} ${typeof body === 'string' ? body : ''}`);
    const fate = this.isQuick ? { there: 2, back: 3 } : this.fateOf(name, content);
    const passage = { method, question, name, sent: this.clock.elapsed, answered: Infinity, status: 0 };
    this.passages.push(passage);
    this.hasSaved ||= isSave(passage);
    this.underWay++;
    this.lastChange = this.clock.elapsed;
    const arrive = (answer: Answer): void => {
      this.underWay--;
      this.lastChange = this.clock.elapsed;
      passage.answered = this.clock.elapsed;
      passage.status = answer.status;
      receive(answer);
    };
    const reach = (): void => {
      const answer = this.serve(asked);
      this.clock.after(fate.back, () => arrive(answer), 'answer');
    };
    this.clock.after(fate.there, reach, 'answer');
  }

  private counted(what: string): string {
    const count = (this.counts.get(what) ?? 0) + 1;
    this.counts.set(what, count);
    return `${what} ${count}`;
  }

  install(): void {
    window.XMLHttpRequest = requestClass(this, this.clock);
  }
}

const states = { UNSENT: 0, OPENED: 1, HEADERS_RECEIVED: 2, LOADING: 3, DONE: 4 };

/** The part of `XMLHttpRequest` that pages use, on this line. */
function requestClass(line: Line, clock: PageClock): typeof XMLHttpRequest {
  class PageRequest extends EventTarget {
    readonly upload = new EventTarget();
    readyState = states.UNSENT;
    responseType: XMLHttpRequestResponseType = '';
    withCredentials = false;
    timeout = 0;
    status = 0;
    statusText = '';
    responseURL = '';
    response: unknown = '';
    onload: (() => void) | null = null;
    onerror: (() => void) | null = null;
    onreadystatechange: (() => void) | null = null;
    private method = 'GET';
    private address = new URL(location.href);
    private readonly headers: Record<string, string> = {};
    private answerHeaders: Record<string, string> = {};
    private isAwaited = false;

    get responseText(): string {
      return String(this.response);
    }

    open(method: string, address: string | URL): void {
      this.method = method.toUpperCase();
      this.address = new URL(address, document.baseURI);
      this.readyState = states.OPENED;
    }

    setRequestHeader(name: string, value: string): void {
      this.headers[name.toLowerCase()] = value;
    }

    getResponseHeader(name: string): string | null {
      return this.answerHeaders[name.toLowerCase()] ?? null;
    }

    getAllResponseHeaders(): string {
      return Object.entries(this.answerHeaders)
        .map(([name, value]) => `${name}: ${value}\r\n`)
        .join('');
    }

    overrideMimeType(): void {
      // answers come as they are
    }

    send(body: unknown = null): void {
      this.isAwaited = true;
      const asked = { method: this.method, address: this.address, headers: this.headers, body };
      line.send(asked, (answer) => {
        if (this.isAwaited) this.receive(answer);
      });
      if (this.timeout > 0) clock.after(this.timeout, () => this.end('timeout'));
    }

    abort(): void {
      if (this.readyState !== states.DONE) this.end('abort');
    }

    private end(event: 'timeout' | 'abort'): void {
      if (!this.isAwaited) return;
      this.isAwaited = false;
      this.readyState = states.DONE;
      this.dispatchEvent(new ProgressEvent(event));
    }

    private receive({ status, headers, content }: Answer): void {
      this.isAwaited = false;
      this.readyState = states.DONE;
      this.status = status;
      this.statusText = status === 200 ? 'OK' : 'Refused';
      this.responseURL = this.address.href;
      this.answerHeaders = headers;
      this.response = this.converted(content);
      this.onreadystatechange?.();
      this.onload?.();
      this.dispatchEvent(new ProgressEvent('load'));
      this.dispatchEvent(new ProgressEvent('loadend'));
    }

    private converted(content: string | Uint8Array<ArrayBuffer>): unknown {
      if (this.responseType === 'blob') return new Blob([content], { type: this.answerHeaders['content-type'] ?? '' });
      const text = typeof content === 'string' ? content : new TextDecoder().decode(content);
      if (this.responseType === 'arraybuffer') return new TextEncoder().encode(text).buffer;
      return this.responseType === 'json' ? (JSON.parse(text) as unknown) : text;
    }
  }
  return Object.assign(PageRequest, states) as unknown as typeof XMLHttpRequest;
}
