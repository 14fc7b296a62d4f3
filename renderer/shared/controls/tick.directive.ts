import { afterNextRender, Directive, ElementRef, inject, Injector, input } from '@angular/core';

/**
 * A box that its user ticks, and that something else unticks before the page has drawn it: a sorted list, a reset filter.
 * Angular writes only values that differ from the last ones it has drawn, and would leave the tick of the user.
 */
@Directive({
  selector: 'input[type=checkbox][checked]',
  host: { '[checked]': 'checked()', '(change)': 'follow()' },
})
export class TickDirective {
  readonly checked = input(false, { transform: (value: boolean | undefined) => value === true });
  private readonly box = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  protected follow(): void {
    afterNextRender({ write: () => void (this.box.checked = this.checked()) }, { injector: this.injector });
  }
}
