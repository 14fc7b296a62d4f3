import { Directive, inject, input, OnChanges, output } from '@angular/core';
import { NgSelectComponent } from '@ng-select/ng-select';

/** Hands the kit its value in the same pass as its options; a form binding of its own would do so one pass later. */
@Directive({ selector: 'ng-select[vtxKitValue]' })
export class KitValueDirective implements OnChanges {
  readonly vtxKitValue = input<unknown>();
  readonly picked = output<unknown>();
  private readonly select = inject(NgSelectComponent);
  private shown: unknown;

  constructor() {
    this.select.registerOnChange((value: unknown) => {
      this.shown = value;
      this.picked.emit(value);
    });
  }

  ngOnChanges(): void {
    if (this.vtxKitValue() === this.shown) return;
    this.shown = this.vtxKitValue();
    this.select.writeValue(this.shown);
  }
}
