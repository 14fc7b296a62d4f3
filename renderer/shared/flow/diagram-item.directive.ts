import { Directive, inject, OnDestroy } from '@angular/core';
import { FExternalItem, FExternalItemService } from '@foblex/flow';

/** Something outside a diagram that can be dropped on it: `<button [vtxDiagramItem]="kind">`. */
@Directive({
  selector: '[vtxDiagramItem]',
  hostDirectives: [{ directive: FExternalItem, inputs: ['fData: vtxDiagramItem'] }],
  // The library looks for what was taken by this attribute
  host: { fExternalItem: '' },
})
export class DiagramItemDirective implements OnDestroy {
  private readonly item = inject(FExternalItem);
  private readonly items = inject(FExternalItemService);

  /** The library would keep it for good, with the page that it stood on. */
  ngOnDestroy(): void {
    this.items.remove(this.item);
  }
}
