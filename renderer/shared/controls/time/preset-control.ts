import { Directive, input, output } from '@angular/core';

/**
 * What the three inputs with presets share. They are bound by `[(value)]` and forms, or by the name of what they hold;
 * an emptied field reports null.
 */
@Directive({ host: { '[attr.id]': 'null' } })
export abstract class PresetControl {
  readonly id = input<string>();
  readonly name = input<string>();
  /** Also as a text: the server writes some numbers so. */
  readonly value = input<number | string | null>();
  readonly valueChange = output<number | null>();
}
