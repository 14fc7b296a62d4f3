import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TooltipDirective } from '../../shared/overlays';
import { CommandDesk } from './command-desk.service';
import { ObjectAction, offeredActions } from './object-actions';
import { isUnhandled, ObjectView } from './object-view';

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
  styleUrl: './action-buttons.component.scss',
  host: { role: 'toolbar' },
})
export class ActionBarComponent {
  readonly view = input.required<ObjectView>();
  readonly actions = input.required<readonly ObjectAction[]>();
  protected readonly desk = inject(CommandDesk);
  protected readonly offered = computed(() =>
    offeredActions(this.actions(), this.view()).filter(({ onlyInList }) => !onlyInList),
  );
}

/** The actions with their names; the one that an unhandled problem waits for leads. */
@Component({
  selector: 'vtx-action-list',
  imports: [TranslocoPipe],
  template: `
    @for (action of offered(); track action.name) {
      <button
        type="button"
        class="btn btn-ghost"
        [class.leading]="isWaitedFor(action)"
        (click)="desk.run(action, view())"
      >
        <i [class]="action.icon" aria-hidden="true"></i> {{ action.lineLabel ?? action.label | transloco }}
      </button>
    }
  `,
  styleUrl: './action-buttons.component.scss',
  host: { role: 'toolbar', 'aria-orientation': 'vertical' },
})
export class ActionListComponent {
  readonly view = input.required<ObjectView>();
  readonly actions = input.required<readonly ObjectAction[]>();
  protected readonly desk = inject(CommandDesk);
  protected readonly offered = computed(() => offeredActions(this.actions(), this.view()));

  protected isWaitedFor({ name }: ObjectAction): boolean {
    return name === 'acknowledgeStatus' && isUnhandled(this.view());
  }
}
