import { booleanAttribute, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PointingDirective } from '../../shared/overlays';
import { FullScreenButtonComponent } from '../../shared/pages/full-screen-button.component';
import { marker } from '../../shared/translation/marker';
import { TreeDrawingComponent } from '../drawing/tree-drawing.component';
import { ConnectionLine, EvcTree, EvcTreeDirection } from '../eventcorrelations.records';
import { EvcServicestatusToasterComponent } from '../status-toast/evc-servicestatus-toaster.component';
import { EvcServicestatusToasterService } from '../status-toast/evc-servicestatus-toaster.service';

/** Where the result stands, with the turn of an arrow that points up. */
const directions = [
  { direction: EvcTreeDirection.RIGHT_TO_LEFT, turn: 90, label: marker('Result on the right') },
  { direction: EvcTreeDirection.BOTTOM_TO_TOP, turn: 180, label: marker('Result at the bottom') },
  { direction: EvcTreeDirection.LEFT_TO_RIGHT, turn: 270, label: marker('Result on the left') },
  { direction: EvcTreeDirection.TOP_TO_BOTTOM, turn: 0, label: marker('Result at the top') },
];

/** A correlation's tree with its live states, for pages and dashboards. It fills the height that it is given. */
@Component({
  selector: 'vtx-evc-tree',
  imports: [
    EvcServicestatusToasterComponent,
    FullScreenButtonComponent,
    PointingDirective,
    TranslocoPipe,
    TreeDrawingComponent,
  ],
  providers: [EvcServicestatusToasterService],
  template: `
    <div class="tools" role="toolbar">
      <button
        type="button"
        class="btn btn-default btn-sm"
        [title]="'Reset scale' | transloco"
        [attr.aria-label]="'Reset scale' | transloco"
        (click)="drawing().board().reset()"
      >
        <i class="fa-solid fa-magnifying-glass-minus" aria-hidden="true"></i>
        <span class="text">{{ 'Reset scale' | transloco }}</span>
      </button>
      @if (!isWidget()) {
        <vtx-full-screen-button />
      }
      <div class="btn-group btn-group-sm">
        @for (choice of directions; track choice.direction) {
          <button
            type="button"
            class="btn btn-default"
            [class.active]="choice.direction === evcDirection()"
            [title]="choice.label | transloco"
            [attr.aria-label]="choice.label | transloco"
            [attr.aria-pressed]="choice.direction === evcDirection()"
            (click)="resetEvent.emit(choice.direction)"
          >
            <i class="fa-solid fa-sitemap" aria-hidden="true" [style.rotate.deg]="choice.turn"></i>
          </button>
        }
      </div>
    </div>
    <vtx-evc-drawing
      [evcTree]="evcTree()"
      [display]="display()"
      [direction]="evcDirection()"
      [highlightHostId]="highlightHostId()"
      [highlightServiceId]="highlightServiceId()"
      [small]="isWidget()"
      vtxPointing="[data-service]"
      (restedOn)="toaster.tell($event)"
    />
    <vtx-evc-servicestatus-toaster />
  `,
  styles: `
    :host {
      container-type: inline-size;
      display: flex;
      flex-direction: column;
      gap: var(--vtx-space-2);
      min-block-size: 0;
    }

    .tools {
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-2);
    }

    .text {
      margin-inline-start: var(--vtx-space-1);
    }

    /* A small card needs its height for the tree */
    @container (max-width: 17rem) {
      .text {
        display: none;
      }
    }

    vtx-evc-drawing {
      flex: 1;
    }
  `,
})
export class EvcTreeComponent {
  readonly evcId = input(0);
  readonly evcTree = input<EvcTree>([]);
  readonly downtimedServices = input(0);
  readonly stateForDowntimedService = input(3);
  readonly stateForDisabledService = input(3);
  readonly connectionLine = input<ConnectionLine>('bezier');
  readonly animated = input<number | boolean>(0);
  readonly evcDirection = input(EvcTreeDirection.RIGHT_TO_LEFT);
  /** One of several on a page: the wheel belongs to the page. */
  readonly isWidget = input(false, { transform: booleanAttribute });
  readonly highlightHostId = input(0);
  readonly highlightServiceId = input(0);
  /** The direction that the user wants; who places the tree keeps it. */
  readonly resetEvent = output<EvcTreeDirection>();
  protected readonly toaster = inject(EvcServicestatusToasterService);
  protected readonly drawing = viewChild.required(TreeDrawingComponent);
  protected readonly directions = directions;
  protected readonly display = computed(() => ({
    downtimedServices: this.downtimedServices(),
    stateForDowntimedService: this.stateForDowntimedService(),
    stateForDisabledService: this.stateForDisabledService(),
    connectionLine: this.connectionLine(),
    animated: this.animated(),
  }));
}
