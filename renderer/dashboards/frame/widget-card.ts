import { Injectable, signal } from '@angular/core';

export interface Size {
  width: number;
  height: number;
}

/** The card around a widget, as the widget sees it: its settings button stands in the card's header. */
@Injectable()
export class WidgetCard {
  /** The settings face is shown. */
  readonly flipped = signal(false);
  readonly hasSettings = signal(false);
  /** The room inside the card, known from the start; while it is being resized, it keeps the former one. */
  readonly size = signal<Size>(
    { width: 0, height: 0 },
    { equal: (one, other) => one.width === other.width && one.height === other.height },
  );
}
