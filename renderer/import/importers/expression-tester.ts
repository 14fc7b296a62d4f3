import { DestroyRef, inject, signal } from '@angular/core';

/** What the page needs of the worker; tests have one of their own. */
export type ExpressionWorker = Pick<Worker, 'onmessage' | 'postMessage' | 'terminate'>;

const program = `onmessage = ({ data: [expression, text] }) => {
  postMessage('begun');
  let matches = false;
  try {
    matches = expression !== '' && new RegExp(expression).test(text);
  } catch {}
  postMessage(matches);
};`;

function startWorker(): ExpressionWorker {
  const address = URL.createObjectURL(new Blob([program], { type: 'text/javascript' }));
  const worker = new Worker(address);
  URL.revokeObjectURL(address);
  return worker;
}

/** In milliseconds, for one expression. */
export const patience = 500;

/**
 * Tells which expressions match a text. Some take for ever with certain texts, so they run beside the page; one that takes
 * too long matches nothing, as does one that isn't valid.
 */
export class ExpressionTester {
  private readonly found = signal<readonly boolean[]>([]);
  /** For each expression, in their order. */
  readonly matches = this.found.asReadonly();
  private worker: ExpressionWorker | undefined;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private isBusy = false;

  constructor(private readonly start: () => ExpressionWorker = startWorker) {
    inject(DestroyRef).onDestroy(() => this.end());
  }

  test(expressions: readonly string[], text: string): void {
    // What it is at now belongs to another text
    if (this.isBusy) this.end();
    if (text === '') this.found.set([]);
    else this.next(expressions, text, []);
  }

  private next(expressions: readonly string[], text: string, results: readonly boolean[]): void {
    if (results.length === expressions.length) {
      this.found.set(results);
      return;
    }
    const worker = (this.worker ??= this.start());
    const finish = (matches: boolean): void => {
      clearTimeout(this.timer);
      this.isBusy = false;
      this.next(expressions, text, [...results, matches]);
    };
    const giveUp = (): void => {
      this.end();
      finish(false);
    };
    worker.onmessage = ({ data }: MessageEvent<boolean | 'begun'>) => {
      // The start of a worker takes its time on a busy machine, and says nothing about the expression
      if (data === 'begun') this.timer = setTimeout(giveUp, patience);
      else finish(data);
    };
    this.isBusy = true;
    worker.postMessage([expressions[results.length], text]);
  }

  private end(): void {
    clearTimeout(this.timer);
    this.isBusy = false;
    this.worker?.terminate();
    this.worker = undefined;
  }
}
