import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { isFlagSet } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { FactComponent } from './fact.component';
import { ThresholdsComponent } from './thresholds.component';

type Flag = boolean | number | string | null | undefined;

/** What an agreement says about itself; a member that the server doesn't send has no line. */
export interface AgreementFacts {
  id?: number;
  name?: string;
  description?: string | null;
  evaluation_interval?: string;
  minimal_availability?: number | string | null;
  warning_threshold?: number | string | null;
  hard_state_only?: Flag;
  consider_downtimes?: Flag;
  timeperiod?: { id?: number; name?: string } | null;
  container?: string | { id?: number; name?: string } | null;
}

export const reflectionState = (hardStateOnly: Flag): string =>
  isFlagSet(hardStateOnly) ? marker('hard state only') : marker('soft and hard state');

/** The terms of an agreement, each in a line. Further lines (`vtxFact`) stand inside. */
@Component({
  selector: 'vtx-sla-facts',
  imports: [FactComponent, LabelLinkComponent, RouterLink, ThresholdsComponent, TranslocoPipe],
  template: `
    @let sla = this.sla();
    <dl>
      @if (withName()) {
        <div vtxFact="Name">
          <vtx-label-link
            route="/sla_module/slas/viewDetails"
            permissions="slamodule.slas.viewdetails"
            [objectId]="linksName() ? (sla.id ?? null) : null"
            >{{ sla.name }}</vtx-label-link
          >
        </div>
        @if (sla.description) {
          <div vtxFact="Description">{{ sla.description }}</div>
        }
      }
      <div vtxFact="Evaluation interval">{{ sla.evaluation_interval }}</div>
      <div vtxFact="Thresholds">
        <vtx-thresholds [warning]="sla.warning_threshold" [minimal]="sla.minimal_availability" />
      </div>
      @if (container(); as container) {
        <div vtxFact="Container">
          @if (container.id && permissions.may('browsers.index')) {
            <a routerLink="/browsers/index" [queryParams]="{ containerId: container.id }">{{ container.name }}</a>
          } @else {
            {{ container.name }}
          }
        </div>
      }
      <div vtxFact="Consider downtimes">
        @let isConsidered = isSet(sla.consider_downtimes);
        <span [class]="'badge vtx-tint ' + (isConsidered ? 'bg-success' : 'bg-danger')">{{
          (isConsidered ? 'Yes' : 'No') | transloco
        }}</span>
      </div>
      <div vtxFact="Reflection state">{{ reflectionState(sla.hard_state_only) | transloco }}</div>
      @if (withTimeperiod() && sla.timeperiod?.name) {
        <div vtxFact="Time period">
          <vtx-label-link
            route="/timeperiods/edit"
            permissions="timeperiods.edit"
            [objectId]="sla.timeperiod?.id ?? null"
            >{{ sla.timeperiod?.name }}</vtx-label-link
          >
        </div>
      }
      <ng-content />
    </dl>
  `,
  styles: `
    dl {
      margin: 0;
    }
  `,
})
export class SlaFactsComponent {
  readonly sla = input.required<AgreementFacts>();
  /** Where the page around it doesn't say which agreement it is. */
  readonly withName = input(false);
  /** To the agreement's own page. */
  readonly linksName = input(true);
  /** Not where it is shown at length. */
  readonly withTimeperiod = input(true);
  protected readonly permissions = inject(PermissionsService);
  protected readonly container = computed(() => {
    const container = this.sla().container;
    return typeof container === 'string' ? { id: undefined, name: container } : container;
  });
  protected readonly isSet = isFlagSet;
  protected readonly reflectionState = reflectionState;
}
