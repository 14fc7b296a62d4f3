import { ChangeDetectorRef, Directive, inject, output } from '@angular/core';
import { NgSelectComponent, type NgOption } from '@ng-select/ng-select';
import { namedEntry } from './named-entry';

/** The second press of a double click comes within this time. */
const doublePress = 500;

/** Which entry the kit marks, since Enter takes that one, and what a press on one does. */
@Directive({ selector: 'ng-select' })
export class KitMarksDirective {
  /** Also on the entry that is chosen anyway. */
  readonly pressed = output<void>();
  private readonly select = inject(NgSelectComponent);
  private last: { item?: NgOption; time: number } = { time: -doublePress };

  constructor() {
    const { select } = this;
    const { itemsList } = select;
    const filter = itemsList.filter.bind(itemsList);
    // A name that was copied with a double click has a blank at its end, which no option has
    itemsList.filter = (text) => filter(text.trim());
    const setItems = itemsList.setItems.bind(itemsList);
    let reached: unknown;
    // Whoever has gone on to another entry stays there when the server has found more
    itemsList.setItems = (items) => {
      const { markedItem } = itemsList;
      const isReached = markedItem && markedItem !== this.proposed;
      reached = isReached ? itemsList.resolveNested(markedItem.value as object, select.bindValue()) : undefined;
      setItems(items);
    };
    itemsList.markSelectedOrDefault = () => {
      const entry = (reached !== undefined && itemsList.findItem(reached)) || this.proposed;
      reached = undefined;
      if (entry) itemsList.markItem(entry);
      else itemsList.unmarkItem();
    };
    const view = inject(ChangeDetectorRef);
    const point = select.onItemHover.bind(select);
    // The browser also tells of an entry that has come below a pointer that rests: only a movement of the hand points at one
    select.onItemHover = () => {
      const mark = ({ target }: Event): void => {
        // In its place another one can stand by now
        const id = (target as Element).closest('[role=option]')?.id;
        const item = itemsList.filteredItems.find(({ htmlId }) => htmlId === id);
        if (item) point(item);
        view.markForCheck();
      };
      window.event?.target?.addEventListener('pointermove', mark, { once: true });
    };
    const toggle = select.toggleItem.bind(select);
    select.toggleItem = (item) => {
      this.pressed.emit();
      if (!this.isTwice(item)) toggle(item);
    };
  }

  private get proposed(): NgOption | undefined {
    const { itemsList, multiple, searchTerm } = this.select;
    return namedEntry(itemsList.filteredItems, searchTerm ?? '', { key: 'Enter', multiple: multiple() });
  }

  /** Pressed twice at once, by mouse or Enter, an entry of several would be chosen and taken out again. */
  private isTwice(item: NgOption): boolean {
    // On a busy computer the second press is heard long after it was made
    const time = window.event?.timeStamp ?? performance.now();
    const isTwice = item === this.last.item && time - this.last.time < doublePress;
    if (this.select.multiple() && item.selected && isTwice) return true;
    this.last = { item, time };
    return false;
  }
}
