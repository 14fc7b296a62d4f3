import { pick, type Random } from '../../../standin/server/world/random';

/** The browser's own timers, for what really has to be waited for. */
const own = { setTimeout: window.setTimeout.bind(window), Date: window.Date };

type Kind = 'timer' | 'frame' | 'answer';

interface Due {
  number: number;
  time: number;
  kind: Kind;
  action: () => void;
}

const frame = 16;
/** For so long the processor can be at what an event sets off, or at something else; mostly it is much less. */
const longestWork = 600;
const longestDrawing = 1000;

/**
 * The page's time: it stands still until the driver moves it on, event by event. So nothing depends on how busy the
 * machine is, and a minute passes in a moment.
 */
export class PageClock {
  /** Milliseconds since the page was opened. */
  elapsed = 0;
  /** How busy the computer is, drawn from this; without it, nothing takes any time. */
  burden?: Random;
  private readonly due: Due[] = [];
  private count = 0;
  /** What the browser itself is at, such as the loading of a script: the time waits for it. */
  private pending = 0;
  private readonly channel = new MessageChannel();
  private breaths: (() => void)[] = [];

  constructor(readonly start: number) {
    this.channel.port1.onmessage = () => this.breaths.shift()?.();
  }

  get now(): number {
    return this.start + this.elapsed;
  }

  get nextTime(): number {
    return this.due[0]?.time ?? Infinity;
  }

  /** Whether the page has drawn what happened then: a busy one takes its time. */
  hasDealtWith(time: number): boolean {
    return !this.burden || this.nextTime > time + longestDrawing;
  }

  after(delay: number, action: () => void, kind: Kind = 'timer'): number {
    const entry = { number: ++this.count, time: this.elapsed + Math.max(1, Number(delay) || 0), kind, action };
    let place = this.due.length;
    while (place > 0 && this.due[place - 1]!.time > entry.time) place--;
    this.due.splice(place, 0, entry);
    return entry.number;
  }

  cancel(number: number): void {
    const place = this.due.findIndex((entry) => entry.number === number);
    if (place >= 0) this.due.splice(place, 1);
  }

  /** Until the next picture would be drawn. */
  get untilFrame(): number {
    return frame - (this.elapsed % frame) + this.work;
  }

  private get work(): number {
    return this.burden ? Math.round(this.burden() ** 4 * longestWork) : 0;
  }

  /** The time stands still until this is done. */
  async hold<Result>(work: Promise<Result>): Promise<Result> {
    this.pending++;
    try {
      return await work;
    } finally {
      this.pending--;
    }
  }

  /** Browsers keep the order of what is of one kind. On a busy page, an answer can come before timers that were due earlier. */
  private nextPlace(): number {
    const waiting = this.burden ? this.due.filter(({ time }) => time <= this.elapsed) : [];
    if (waiting.length < 2) return 0;
    const kind = pick(this.burden!, [...new Set(waiting.map((entry) => entry.kind))]);
    return this.due.findIndex((entry) => entry.kind === kind);
  }

  /** Lets the next event happen, and what follows from it at once. */
  async step(): Promise<void> {
    const [next] = this.due.splice(this.nextPlace(), 1);
    if (next) {
      this.elapsed = Math.max(this.elapsed, next.time);
      try {
        next.action();
      } catch (error) {
        reportError(error);
      }
    }
    await this.settle();
    this.elapsed += this.work;
  }

  /** Lets this much time pass. A busy page isn't done by then with all that is due. */
  async pass(milliseconds: number): Promise<void> {
    const end = this.elapsed + milliseconds;
    await this.settle();
    while (this.nextTime <= end && this.elapsed <= end) await this.step();
    this.elapsed = Math.max(this.elapsed, end);
  }

  async settle(): Promise<void> {
    await this.breathe();
    while (this.pending > 0) {
      await new Promise<void>((done) => own.setTimeout(done, 1));
      if (this.pending === 0) await this.breathe();
    }
  }

  /** Gives the browser's own events, such as a change of the address, their turn. */
  breathe(): Promise<void> {
    return new Promise((done) => {
      this.breaths.push(done);
      this.channel.port2.postMessage(null);
    });
  }

  install(): void {
    const afterwards = (action: unknown, delay?: number, ...parameters: unknown[]): number =>
      this.after(delay ?? 0, () => void (action as (...values: unknown[]) => void)(...parameters));
    const repeated = new Map<number, number>();
    const cancel = (number?: number): void => {
      if (number === undefined) return;
      this.cancel(repeated.get(number) ?? number);
      repeated.delete(number);
    };
    const repeat = (action: unknown, delay?: number, ...parameters: unknown[]): number => {
      const again = (): number =>
        this.after(Math.max(4, delay ?? 0), () => {
          repeated.set(first, again());
          (action as (...values: unknown[]) => void)(...parameters);
        });
      const first = again();
      repeated.set(first, first);
      return first;
    };
    Object.assign(window, {
      setTimeout: afterwards,
      setInterval: repeat,
      clearTimeout: cancel,
      clearInterval: cancel,
      requestAnimationFrame: (action: (time: number) => void) =>
        this.after(this.untilFrame, () => action(this.elapsed), 'frame'),
      cancelAnimationFrame: cancel,
      requestIdleCallback: (action: (deadline: IdleDeadline) => void) =>
        this.after(1, () => action({ didTimeout: false, timeRemaining: () => 10 })),
      cancelIdleCallback: cancel,
    });
    performance.now = () => this.elapsed;
    Object.defineProperty(Event.prototype, 'timeStamp', { get: () => this.elapsed });
    window.Date = this.dateClass();
  }

  private dateClass(): DateConstructor {
    const now = (): number => this.now;
    const PageDate = new Proxy(own.Date, {
      construct: (target, parameters: unknown[], newTarget) =>
        Reflect.construct(target, parameters.length === 0 ? [now()] : parameters, newTarget) as Date,
      apply: (target) => new target(now()).toString(),
      get: (target, name) => (name === 'now' ? now : (Reflect.get(target, name) as unknown)),
    });
    own.Date.prototype.constructor = PageDate;
    return PageDate;
  }
}
