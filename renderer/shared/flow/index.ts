import { FFlowModule } from '@foblex/flow';
import { FlowCanvasDirective } from './flow-canvas.directive';

export * from './flow-canvas.directive';
export * from './layered-layout';

/** What a component imports to draw boxes and lines with `<f-flow>`. Load it lazily: the library is large. */
export const flowImports = [FFlowModule, FlowCanvasDirective] as const;
