import { DestroyRef, Directive, ElementRef, inject, input, numberAttribute, output } from '@angular/core';
import { NgControl } from '@angular/forms';

/** Reports what the user has entered once they rest, so that a list isn't loaded for every key stroke. */
@Directive({
  selector: '[vtxDebounce]',
  host: { '(input)': 'restart()' },
})
export class DebounceDirective {
  readonly debounceTime = input(500, { transform: numberAttribute });
  readonly debouncedValue = output<unknown>();
  private readonly control = inject(NgControl, { self: true, optional: true });
  private readonly element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  protected restart(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.debouncedValue.emit(this.current()), this.debounceTime());
  }

  private current(): unknown {
    if (this.control) return this.control.value;
    return this.element.type === 'checkbox' ? this.element.checked : this.element.value;
  }
}
