import { FocusKeyManager } from '@angular/cdk/a11y';
import { DestroyRef, Directive, DOCUMENT, inject } from '@angular/core';

/** The roles say it by themselves; a `nav` keeps its own role and says it with the attribute. */
const rows = '[role=toolbar], [role=tablist], [data-one-stop]';
const columns = '[aria-orientation=vertical], [data-one-stop=vertical]';
const controls = 'a[href], button';
const chosen = '[aria-selected=true], [aria-current]';

/**
 * Makes every tool bar and every row of tabs one stop of the Tab key, with arrows, Home and End inside: once for the whole
 * client, so that a new row only has to say what it is. Fields in a row stay stops of their own, as they need the arrows.
 */
@Directive({ selector: '[vtxToolRows]' })
export class ToolRowsDirective {
  private readonly document = inject(DOCUMENT);
  private readonly lastUsed = new WeakMap<Element, Element>();
  /** Others are out of the Tab key's way for a reason of their own. */
  private readonly passedOver = new WeakSet<Element>();

  constructor() {
    const ended = new AbortController();
    const { signal } = ended;
    inject(DestroyRef).onDestroy(() => ended.abort());
    // Only when the key comes is it certain which controls there are and which of them are in sight
    this.document.addEventListener('keydown', (event) => event.key === 'Tab' && this.arrange(), {
      capture: true,
      signal,
    });
    this.document.addEventListener('keydown', (event) => this.move(event), { signal });
    this.document.addEventListener('focusin', ({ target }) => this.remember(target as Element), { signal });
  }

  private arrange(): void {
    for (const row of this.document.querySelectorAll(rows)) {
      const all = this.controlsOf(row);
      const lastUsed = this.lastUsed.get(row);
      const stop =
        all.find((control) => control === this.document.activeElement) ??
        all.find((control) => control.matches(chosen)) ??
        all.find((control) => control === lastUsed) ??
        all[0];
      for (const control of all) {
        if (control === stop) {
          if (this.passedOver.delete(control)) control.tabIndex = 0;
        } else if (!this.passedOver.has(control)) {
          this.passedOver.add(control);
          control.tabIndex = -1;
        }
      }
    }
  }

  private move(event: KeyboardEvent): void {
    const target = event.target as Element;
    const row = target.closest(rows);
    if (!row || event.defaultPrevented) return;
    const all = this.controlsOf(row);
    const place = all.findIndex((control) => control === target);
    if (place < 0) return;
    const keys = new FocusKeyManager(all.map((control) => ({ focus: () => control.focus() })))
      .withHomeAndEnd()
      .withWrap();
    if (!row.matches(columns)) {
      keys.withVerticalOrientation(false).withHorizontalOrientation('ltr');
    }
    keys.updateActiveItem(place);
    keys.onKeydown(event);
    keys.destroy();
  }

  private remember(target: Element): void {
    const row = target.closest(rows);
    if (row) this.lastUsed.set(row, target);
  }

  private controlsOf(row: Element): HTMLElement[] {
    return [...row.querySelectorAll<HTMLElement>(controls)].filter(
      (control) =>
        control.closest(`${rows}, [role=menu]`) === row &&
        !control.matches(':disabled') &&
        (control.tabIndex >= 0 || this.passedOver.has(control)) &&
        (control.checkVisibility?.() ?? true),
    );
  }
}
