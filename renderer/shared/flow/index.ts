import { FFlowModule } from '@foblex/flow';
import { BoxDirective, DiagramComponent } from './diagram.component';
import { FlowCanvasDirective } from './flow-canvas.directive';
import { FlowPortsComponent } from './flow-ports.component';

export * from './diagram-item.directive';
export * from './diagram.component';
export * from './flow-canvas.directive';
export * from './layered-layout';

/** What a component imports to draw with `<vtx-diagram>`. Load it lazily, too. */
export const diagramImports = [BoxDirective, DiagramComponent] as const;

/** What a component imports to draw boxes and lines with `<f-flow>`. Load it lazily: the library is large. */
export const flowImports = [FFlowModule, FlowCanvasDirective, FlowPortsComponent] as const;
