import { NgComponentOutlet } from '@angular/common';
import { Component, computed, input, Type } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { hostKind, stateLabel } from '../states';
import { marker } from '../../shared/translation/marker';
import { ActionBarComponent, ActionListComponent } from './action-buttons.component';
import { LongOutputComponent } from './long-output.component';
import type { ObjectAction } from './object-actions';
import { ObjectCheckComponent } from './object-check.component';
import { ObjectNoticesComponent } from './object-notices.component';
import { ObjectSurroundingsComponent } from './object-surroundings.component';
import { ObjectView, stateColour } from './object-view';
import { PlannedDowntimesComponent } from './planned-downtimes.component';
import { StateFactsComponent } from './state-facts.component';

/** A block that another subsystem lends. */
export interface LentPanel {
  component: Type<unknown>;
  inputs: Record<string, unknown>;
}

/** How an object is doing and what can be done about it: the state stands beside the rest, or above it on a narrow page. */
@Component({
  selector: 'vtx-object-status',
  imports: [
    ActionBarComponent,
    ActionListComponent,
    LongOutputComponent,
    NgComponentOutlet,
    ObjectCheckComponent,
    ObjectNoticesComponent,
    ObjectSurroundingsComponent,
    PlannedDowntimesComponent,
    StateFactsComponent,
    TranslocoPipe,
  ],
  templateUrl: './object-status.component.html',
  styleUrl: './object-status.component.scss',
  host: { '[style.--state]': 'colour()' },
})
export class ObjectStatusComponent {
  readonly view = input.required<ObjectView>();
  readonly actions = input.required<readonly ObjectAction[]>();
  /** Stands below the output. */
  readonly panel = input<LentPanel>();
  protected readonly status = computed(() => this.view().status);
  protected readonly stateName = computed(() => stateLabel(this.view().kind, this.status().currentState));
  protected readonly colour = computed(() => stateColour(this.view()));
  protected readonly disabled = computed(() =>
    this.view().kind === hostKind
      ? marker('This host is currently disabled!')
      : marker('This service is currently disabled!'),
  );
}
