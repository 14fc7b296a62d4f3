import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TooltipDirective } from '../../shared/overlays';
import { CommandDesk } from './command-desk.service';
import { ObjectAction, offeredActions } from './object-actions';
import type { ObjectView } from './object-view';

const styleUrl = './action-buttons.component.scss';

/** The actions as icons, where a page has no room for the list. */
@Component({
  selector: 'vtx-action-bar',
  imports: [TooltipDirective, TranslocoPipe],
  template: `
    @for (action of offered(); track action.name) {
      <button
        type="button"
        class="btn btn-default"
        [vtxTooltip]="action.label | transloco"
        [attr.aria-label]="action.label | transloco"
        (click)="desk.run(action, view())"
      >
        <i [class]="action.icon" aria-hidden="true"></i>
      </button>
    }
  `,
  styleUrl,
  host: { role: 'toolbar' },
})
export class ActionBarComponent {
  readonly view = input.required<ObjectView>();
  readonly actions = input.required<readonly ObjectAction[]>();
  protected readonly desk = inject(CommandDesk);
  protected readonly offered = computed(() => offeredActions(this.actions(), this.view()));
}

/** The same actions with their names. */
@Component({
  selector: 'vtx-action-list',
  imports: [TranslocoPipe],
  template: `
    @for (action of offered(); track action.name) {
      <button type="button" class="btn btn-ghost" (click)="desk.run(action, view())">
        <i [class]="action.icon" aria-hidden="true"></i> {{ action.lineLabel ?? action.label | transloco }}
      </button>
    }
  `,
  styleUrl,
  host: { role: 'toolbar', 'aria-orientation': 'vertical' },
})
export class ActionListComponent {
  readonly view = input.required<ObjectView>();
  readonly actions = input.required<readonly ObjectAction[]>();
  protected readonly desk = inject(CommandDesk);
  protected readonly offered = computed(() => offeredActions(this.actions(), this.view()));
}
