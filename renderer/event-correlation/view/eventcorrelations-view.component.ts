import { Component, computed, inject, input, linkedSignal, numberAttribute, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { whenChanged } from '../../shared/platform/when-changed';
import { afterCore } from '../../monitoring/commands/after-core';
import { rescheduleHost } from '../../monitoring/commands/command-records';
import { commandSigns } from '../../monitoring/commands/command-signs';
import { CommandSender } from '../../monitoring/commands/command-sender.service';
import { Loaded, LoadedDirective } from '../../shared/loaders';
import { PermissionDirective } from '../../shared/permissions/permission.directive';
import { marker } from '../../shared/translation/marker';
import { EvcTreeDirection } from '../eventcorrelations.records';
import { EventcorrelationsService } from '../eventcorrelations.service';
import { EvcFrameComponent } from './evc-frame.component';
import { EvcTreeComponent } from './evc-tree-viewer';

/** An id in the address; a wrong one leaves what was pointed at before. */
const kept = (id: () => number) =>
  linkedSignal<number, number>({ source: id, computation: (id, former) => (id > 0 ? id : (former?.value ?? 0)) });

@Component({
  selector: 'vtx-eventcorrelations-view',
  imports: [EvcFrameComponent, EvcTreeComponent, LoadedDirective, PermissionDirective, TranslocoPipe],
  template: `
    <vtx-evc-frame heading="Event Correlation:" action="view" [evcId]="id()" [of]="correlation">
      <ng-container evcActions>
        @if (host()) {
          <button
            *vtxPermission="['hosts', 'externalcommands']"
            type="button"
            class="btn btn-default"
            (click)="reschedule()"
          >
            <i [class]="resetSign" aria-hidden="true"></i> {{ 'Reset check time' | transloco }}
          </button>
        }
      </ng-container>
      <vtx-evc-tree
        *vtxLoaded="correlation; let answer; height: '25rem'"
        [evcId]="id()"
        [evcTree]="answer.evcTree"
        [downtimedServices]="answer.downtimedServices"
        [stateForDowntimedService]="answer.stateForDowntimedService"
        [stateForDisabledService]="answer.stateForDisabledService"
        [animated]="answer.animated"
        [connectionLine]="answer.connectionLine"
        [evcDirection]="direction()"
        [highlightHostId]="shownHostId()"
        [highlightServiceId]="shownServiceId()"
        (resetEvent)="direction.set($event)"
      />
    </vtx-evc-frame>
  `,
  styles: `
    :host {
      display: block;
      block-size: 100%;
    }

    vtx-evc-tree {
      flex: 1;
    }
  `,
})
export class EventcorrelationsViewComponent {
  protected readonly resetSign = commandSigns.resetCheckTime;
  readonly id = input.required({ transform: numberAttribute });
  readonly highlightHostId = input(0, { transform: numberAttribute });
  readonly highlightServiceId = input(0, { transform: numberAttribute });
  private readonly correlations = inject(EventcorrelationsService);
  private readonly commands = inject(CommandSender);
  protected readonly correlation = new Loaded({
    live: true,
    load: () => this.correlations.getEventcorrelationView(this.id()),
  });
  protected readonly host = computed(() => this.correlation.value()?.rootElement?.host);
  protected readonly direction = signal(EvcTreeDirection.RIGHT_TO_LEFT);
  protected readonly shownHostId = kept(this.highlightHostId);
  protected readonly shownServiceId = kept(this.highlightServiceId);
  private readonly reloadLater = afterCore(() => this.correlation.load());

  constructor() {
    whenChanged(
      () => [this.highlightHostId(), this.highlightServiceId()],
      () => this.correlation.load(),
    );
  }

  protected reschedule(): void {
    const host = this.host();
    if (!host) return;
    this.commands.send([rescheduleHost({ hostUuid: host.uuid })], { title: marker('Reschedule') }).subscribe();
    this.reloadLater();
  }
}
