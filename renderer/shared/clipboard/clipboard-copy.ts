import { DestroyRef, inject, signal } from '@angular/core';

const confirmation = 1000;

/** Copies a text and tells for a second that it did; a clipboard that refuses changes nothing. */
export class ClipboardCopy {
  private readonly isCopied = signal(false);
  readonly copied = this.isCopied.asReadonly();
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  async copy(text: string): Promise<void> {
    if (!text) return;
    try {
      await navigator.clipboard.writeText(text);
    } catch {
      return;
    }
    this.isCopied.set(true);
    this.timer ??= setTimeout(() => {
      this.timer = undefined;
      this.isCopied.set(false);
    }, confirmation);
  }
}
