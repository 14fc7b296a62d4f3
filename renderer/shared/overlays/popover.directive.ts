import { TemplatePortal } from '@angular/cdk/portal';
import {
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  TemplateRef,
  ViewContainerRef,
} from '@angular/core';
import { HoverOverlay, Placement } from './hover-overlay';

/** Details that open when the pointer has rested on an element and close when it leaves. */
@Directive({
  selector: '[vtxPopover]',
  exportAs: 'vtxPopover',
  host: {
    '(mouseenter)': "show('openOnceMoved')",
    '(focus)': "show('openAfter')",
    '(mouseleave)': 'hide()',
    '(blur)': 'hide()',
  },
})
export class PopoverDirective {
  readonly vtxPopover = input.required<TemplateRef<unknown>>();
  readonly popoverPlacement = input<Placement>('right');
  readonly popoverDelay = input(150);
  readonly popoverOpened = output<void>();
  readonly popoverClosed = output<void>();
  private readonly container = inject(ViewContainerRef);
  private readonly overlay = new HoverOverlay(inject(Injector), inject(ElementRef), 'vtx-popover-panel');

  constructor() {
    inject(DestroyRef).onDestroy(() => this.overlay.close());
  }

  /** Call it when the content has grown after it was opened. */
  align(): void {
    this.overlay.align();
  }

  protected show(open: 'openAfter' | 'openOnceMoved'): void {
    this.overlay[open](this.popoverDelay(), this.popoverPlacement(), () => {
      this.popoverOpened.emit();
      return new TemplatePortal(this.vtxPopover(), this.container);
    });
  }

  protected hide(): void {
    const wasOpen = this.overlay.isOpen;
    this.overlay.close();
    if (wasOpen) this.popoverClosed.emit();
  }
}
