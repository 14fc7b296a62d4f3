import { Component, input } from '@angular/core';
import { FFlowModule } from '@foblex/flow';

/** The dots on a box of a layered drawing, one for each line that ends or starts there. */
@Component({
  selector: 'vtx-flow-ports',
  imports: [FFlowModule],
  template: `
    <div class="ports in">
      @for (port of of().inputs; track port) {
        <span fConnector fConnectorType="target" [fConnectorId]="port"></span>
      }
    </div>
    <div class="ports out">
      @for (port of of().outputs; track port) {
        <span fConnector fConnectorType="source" [fConnectorId]="port"></span>
      }
    </div>
  `,
  styles: ':host { display: contents; }',
})
export class FlowPortsComponent {
  readonly of = input.required<{ inputs: readonly string[]; outputs: readonly string[] }>();
}
