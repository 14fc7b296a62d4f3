import { afterNextRender, Directive, ElementRef, inject, Injector, input } from '@angular/core';

/**
 * A box that its user ticks, and that something else unticks before the page has drawn it: a sorted list, a reset filter.
 * Angular writes only values that differ from the last ones it has drawn, and would leave the tick of the user.
 */
@Directive({
  selector: 'input[type=checkbox][checked]',
  host: { '[checked]': 'checked()', '[indeterminate]': 'indeterminate()', '(change)': 'follow()' },
})
export class TickDirective {
  readonly checked = input(false, { transform: (value: boolean | undefined) => value === true });
  readonly indeterminate = input(false);
  private readonly box = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  protected follow(): void {
    const write = (): void => {
      this.box.checked = this.checked();
      // The browser takes the dash away with each click
      this.box.indeterminate = this.indeterminate();
    };
    afterNextRender({ write }, { injector: this.injector });
  }
}
