import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { WidgetCard } from './widget-card';

/** From this height on a card's settings get room for two fields beside each other. */
const longForm = 480;

/** Around the fields of the settings face: while it is true, the card grows over its neighbours until they can be seen. */
@Directive({ selector: '[vtxSettingsRoom]' })
export class SettingsRoomDirective {
  readonly vtxSettingsRoom = input.required<boolean>();
  private readonly card = inject(WidgetCard);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect((onCleanup) => {
      const fields = this.element.firstElementChild;
      // Pages without a layout, as in tests, have no observers
      if (!this.vtxSettingsRoom() || !fields || typeof ResizeObserver === 'undefined') return;
      const observer = new ResizeObserver(() => this.measure(fields));
      observer.observe(fields);
      observer.observe(this.element);
      onCleanup(() => {
        observer.disconnect();
        this.card.grown.set(undefined);
      });
    });
  }

  private measure(fields: Element): void {
    const frame = this.element.closest<HTMLElement>('vtx-widget-container');
    if (!frame) return;
    const height = frame.offsetHeight - this.element.clientHeight + fields.clientHeight;
    const former = this.card.grown();
    if (!former && height <= frame.offsetHeight) return;
    if (former?.height === height) return;
    this.card.grown.set({ height, isWide: former?.isWide === true || height > longForm });
    // With a card at the lower edge, what has grown lies below it
    requestAnimationFrame(() => frame.scrollIntoView({ block: 'nearest' }));
  }
}
