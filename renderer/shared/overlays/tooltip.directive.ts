import { ComponentPortal } from '@angular/cdk/portal';
import {
  booleanAttribute,
  Component,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  InjectionToken,
  Injector,
  input,
  Signal,
} from '@angular/core';
import { HoverOverlay, Placement } from './hover-overlay';

const TooltipText = new InjectionToken<Signal<string>>('tooltip text');

@Component({ selector: 'vtx-tooltip', template: `{{ text() }}`, host: { role: 'tooltip' } })
class TooltipComponent {
  protected readonly text = inject(TooltipText);
}

/** A short text beside an element. In the rows of a list use the `title` attribute: it costs nothing. */
@Directive({
  selector: '[vtxTooltip]',
  host: {
    '(mouseenter)': "show('openOnceMoved')",
    '(focus)': 'onFocus()',
    '(mouseleave)': 'overlay.close()',
    '(blur)': 'overlay.close()',
    '(click)': 'tooltipStays() || overlay.close()',
  },
})
export class TooltipDirective {
  /** Not required: an element that appears under the pointer is entered before it has its text. */
  readonly vtxTooltip = input('');
  readonly tooltipPlacement = input<Placement>('bottom');
  /** After a click, too: the text tells what has come of it. */
  readonly tooltipStays = input(false, { transform: booleanAttribute });
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  protected readonly overlay = new HoverOverlay(this.injector, this.element, 'vtx-tooltip-panel');

  constructor() {
    inject(DestroyRef).onDestroy(() => this.overlay.close());
  }

  /** A menu that closes gives the focus back: whoever uses the pointer didn't ask for the text then. */
  protected onFocus(): void {
    if (this.element.nativeElement.matches(':focus-visible')) this.show('openAfter');
  }

  protected show(open: 'openAfter' | 'openOnceMoved'): void {
    if (!this.vtxTooltip()) return;
    const injector = Injector.create({
      parent: this.injector,
      providers: [{ provide: TooltipText, useValue: this.vtxTooltip }],
    });
    this.overlay[open](250, this.tooltipPlacement(), () => new ComponentPortal(TooltipComponent, null, injector));
  }
}
