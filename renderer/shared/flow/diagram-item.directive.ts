import { Directive } from '@angular/core';
import { FExternalItem } from '@foblex/flow';

/** Something outside a diagram that can be dropped on it: `<button [vtxDiagramItem]="kind">`. */
@Directive({
  selector: '[vtxDiagramItem]',
  hostDirectives: [{ directive: FExternalItem, inputs: ['fData: vtxDiagramItem'] }],
})
export class DiagramItemDirective {}
