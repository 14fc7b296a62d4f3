import { booleanAttribute, Component, computed, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { TrustAsHtmlPipe } from '../../shared/markup';
import { hostKind, notInMonitoring, stateLabel } from '../states';
import { marker } from '../../shared/translation/marker';
import { ActionBarComponent, ActionListComponent } from './action-buttons.component';
import { CareCardsComponent } from './care-cards.component';
import { CommandDesk } from './command-desk.service';
import { ObjectAction, offeredActions } from './object-actions';
import { ObjectSettingsComponent } from './object-settings.component';
import { hasProblem, ObjectView, outputMarkup } from './object-view';
import { PlannedDowntimesComponent } from './planned-downtimes.component';
import { StateFactsComponent } from './state-facts.component';

/**
 * How an object is doing, in the order in which an operator asks: what is wrong and since when, is somebody on it, what
 * else fails, who gets told.
 */
@Component({
  selector: 'vtx-object-status',
  imports: [
    ActionBarComponent,
    ActionListComponent,
    CareCardsComponent,
    LabelLinkComponent,
    ObjectSettingsComponent,
    PlannedDowntimesComponent,
    StateFactsComponent,
    TranslocoPipe,
    TrustAsHtmlPipe,
  ],
  templateUrl: './object-status.component.html',
  styleUrl: './object-status.component.scss',
  host: { '[style.--state]': 'colour()' },
})
export class ObjectStatusComponent {
  readonly view = input.required<ObjectView>();
  readonly actions = input.required<readonly ObjectAction[]>();
  /** Alone, without the page's header: names the state, and leaves out what is planned and configured. */
  readonly brief = input(false, { transform: booleanAttribute });

  protected readonly status = computed(() => this.view().status);
  protected readonly stateName = computed(() => stateLabel(this.view().kind, this.status().currentState));
  protected readonly colour = computed(
    () => this.view().kind.states[Number(this.status().currentState ?? -1)]?.hex ?? notInMonitoring.hex,
  );
  protected readonly output = computed(() => outputMarkup(this.status().outputHtml));
  protected readonly longOutput = computed(() => outputMarkup(this.status().longOutputHtml));
  protected readonly desk = inject(CommandDesk);
  /** The way to take care of a problem that nobody has taken care of. */
  protected readonly acknowledge = computed(() => {
    const { status, care } = this.view();
    if (!hasProblem(status) || care.acknowledgement || care.downtime) return undefined;
    return offeredActions(this.actions(), this.view()).find(({ name }) => name === 'acknowledgeStatus');
  });
  protected readonly isHost = computed(() => this.view().kind === hostKind);
  protected readonly flappingNoticeClosed = signal(false);
  protected readonly texts = computed(() =>
    this.isHost()
      ? {
          disabled: marker('This host is currently disabled!'),
          flapping: marker('The state of this host is currently flapping!'),
        }
      : {
          disabled: marker('This service is currently disabled!'),
          flapping: marker('The state of this service is currently flapping!'),
        },
  );
}
