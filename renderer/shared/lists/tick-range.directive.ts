import { Directive, ElementRef, inject } from '@angular/core';

const boxes = 'vtx-item-select input:not(:disabled)';

/** Shift and a click on a row's box give all boxes since the one that was clicked last the same tick. */
@Directive({ selector: '[vtxTickRange]', host: { '(click)': 'tick($event)' } })
export class TickRangeDirective {
  private readonly table = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private last: HTMLInputElement | undefined;
  private isTicking = false;

  protected tick({ target, shiftKey }: MouseEvent): void {
    if (this.isTicking) return;
    const all = [...this.table.querySelectorAll<HTMLInputElement>(boxes)];
    const box = all.find((candidate) => candidate === target);
    if (!box) return;
    const ends = [this.last ?? box, box].map((end) => all.indexOf(end)).sort((one, other) => one - other);
    this.last = box;
    if (!shiftKey || ends[0] === -1) return;
    // The browser takes it for a selection of text, too
    getSelection()?.removeAllRanges();
    this.isTicking = true;
    for (const other of all.slice(ends[0], ends[1]! + 1)) if (other.checked !== box.checked) other.click();
    this.isTicking = false;
  }
}
