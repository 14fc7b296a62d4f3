import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { BackButtonDirective } from '../../shared/history';
import type { Loaded } from '../../shared/loaders';
import { PageComponent } from '../../shared/pages/page.component';
import { RefreshButtonComponent } from '../../shared/pages/refresh-button.component';
import { leaveOnRefusal } from '../../shared/pages/refusal';
import { PermissionDirective } from '../../shared/permissions/permission.directive';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';
import type { EvcViewAnswer } from '../eventcorrelations.records';
import { lookOf } from '../tree/considered-state';
import { StateLegendComponent } from './state-legend.component';

const controller = '/eventcorrelation_module/eventcorrelations';

/** What both views of a correlation have around them: the way from one to the other, the legend and a notice. */
@Component({
  selector: 'vtx-evc-frame',
  imports: [
    BackButtonDirective,
    PageComponent,
    PermissionDirective,
    RefreshButtonComponent,
    RouterLink,
    StateLegendComponent,
    TranslocoPipe,
  ],
  template: `
    <vtx-page
      icon="fa-solid fa-diagram-project"
      [fills]="true"
      [heading]="heading() | transloco"
      [subtitle]="of().value()?.rootElement?.host?.name ?? ''"
      [section]="'Event Correlations' | transloco"
      [sectionUrl]="index"
    >
      <nav pageTabs class="btn-group btn-group-sm ms-2" data-one-stop [attr.aria-label]="'Views' | transloco">
        @for (tab of tabs; track tab.action) {
          <a
            *vtxPermission="['EventcorrelationModule', 'eventcorrelations', tab.action]"
            class="btn btn-default"
            [class.active]="tab.action === action()"
            [attr.aria-current]="tab.action === action() ? 'page' : null"
            [routerLink]="controller + '/' + tab.action + '/' + evcId()"
          >
            <i [class]="tab.icon" aria-hidden="true"></i> {{ tab.label | transloco }}
          </a>
        }
      </nav>
      <ng-container pageActions>
        <ng-content select="[evcActions]" />
        @if (mayEdit()) {
          <a
            class="btn"
            [class]="isEmpty() ? 'btn-primary' : 'btn-default'"
            [href]="controller + '/editCorrelation/' + evcId()"
          >
            <i class="fa-solid fa-pen" aria-hidden="true"></i>
            {{ (isEmpty() ? 'Combine services' : 'Edit') | transloco }}
          </a>
        }
        <vtx-refresh-button text [takenAt]="of().takenAt()" (refresh)="of().load()" />
        <button type="button" class="btn btn-default" vtxBackButton [fallbackUrl]="index">
          <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
        </button>
      </ng-container>
      <div class="column">
        <div class="line">
          <vtx-state-legend />
          @if (noticeLook(); as look) {
            <p class="notice" role="note">
              <i class="fa-solid fa-circle-info" aria-hidden="true"></i>
              {{ 'Event correlation includes disabled services!' | transloco }}
              {{ 'Status for disabled service' | transloco }}:
              <i [class]="'fa-solid fa-square vtx-swatch ' + look" role="img" [attr.aria-label]="look | transloco"></i>
              <a
                *vtxPermission="['EventcorrelationModule', 'EventcorrelationSettings', 'index']"
                class="btn btn-sm btn-default"
                routerLink="/eventcorrelation_module/eventcorrelation_settings/index"
                >{{ 'Go to "Event Correlation Globals"' | transloco }}</a
              >
            </p>
          }
        </div>
        <ng-content />
      </div>
    </vtx-page>
  `,
  styles: `
    :host {
      display: block;
      block-size: 100%;
    }

    .column {
      block-size: 100%;
      display: flex;
      flex-direction: column;
      gap: var(--vtx-space-2);
    }

    .line,
    .notice {
      align-items: center;
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-1) var(--vtx-space-4);
      margin: 0;
    }

    .notice {
      gap: var(--vtx-space-2);
    }
  `,
})
export class EvcFrameComponent {
  readonly heading = input.required<string>();
  readonly action = input.required<'view' | 'summary_view'>();
  readonly evcId = input.required<number>();
  readonly of = input.required<Loaded<EvcViewAnswer>>();
  protected readonly controller = controller;
  protected readonly index = `${controller}/index`;
  protected readonly tabs = [
    { action: 'view', label: marker('EVC Tree'), icon: 'fa-solid fa-sitemap fa-rotate-90' },
    { action: 'summary_view', label: marker('EVC Summary'), icon: 'fa-solid fa-table-cells' },
  ];
  protected readonly noticeLook = computed(() => {
    const answer = this.of().value();
    const isShown = Number(answer?.showInfoForDisabledService) > 0 && Number(answer?.disabledServices) > 0;
    return isShown ? lookOf(answer?.stateForDisabledService) : undefined;
  });

  private readonly permissions = inject(PermissionsService);
  protected readonly mayEdit = computed(
    () =>
      this.of().value()?.hasWritePermission === true &&
      this.permissions.may('EventcorrelationModule.eventcorrelations.editCorrelation'),
  );
  protected readonly isEmpty = computed(() => this.of().value()?.evcTree?.length === 0);

  constructor() {
    leaveOnRefusal(() => this.of().failure());
  }
}
