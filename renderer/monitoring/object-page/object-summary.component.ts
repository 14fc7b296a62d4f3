import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LoadedDirective } from '../../shared/loaders';
import { TrustAsHtmlPipe } from '../../shared/markup';
import { hostKind, stateLabel } from '../states';
import { ActionBarComponent } from './action-buttons.component';
import { LongOutputComponent } from './long-output.component';
import { ObjectNoticesComponent } from './object-notices.component';
import type { ShownObject } from './object-state';
import { outputMarkup, stateColour } from './object-view';
import { RelatedHostsComponent } from './related-hosts.component';
import { StateFactsComponent } from './state-facts.component';

/**
 * How one host or service is doing and what can be done about it, for modals and panels of other pages, with placeholder and
 * "Try again". Beside it stands one `vtx-object-modals`.
 */
@Component({
  selector: 'vtx-object-summary',
  imports: [
    ActionBarComponent,
    LoadedDirective,
    LongOutputComponent,
    ObjectNoticesComponent,
    RelatedHostsComponent,
    StateFactsComponent,
    TranslocoPipe,
    TrustAsHtmlPipe,
  ],
  template: `
    <ng-container *vtxLoaded="object().loaded; let shown; height: '20rem'">
      @let view = shown.view;
      @let status = view.status;
      <section class="state" [style.--state]="stateColour(view)">
        <h5>{{ view.hostName ? view.hostName + ' / ' : '' }}{{ view.object.name }}</h5>
        <dl>
          <dt>{{ 'Host' | transloco }}</dt>
          <dd>{{ view.hostName ?? view.object.name }}</dd>
          @if (view.hostName) {
            <dt>{{ 'Service' | transloco }}</dt>
            <dd>{{ view.object.name }}</dd>
          }
          <dt>{{ 'State' | transloco }}</dt>
          <dd [class]="'name ' + status.textClass">{{ stateName() | transloco }}</dd>
          @if (status.isInMonitoring) {
            <vtx-state-facts class="joined" [view]="view" />
            <dt>{{ 'Output' | transloco }}</dt>
            <dd class="output" [innerHTML]="outputMarkup(status.outputHtml) | trustAsHtml"></dd>
          }
        </dl>
        <vtx-action-bar [attr.aria-label]="'Actions' | transloco" [view]="view" [actions]="object().source.actions" />
      </section>
      <vtx-object-notices [view]="view" />
      @if (view.kind === hostKind && view.relatedHosts.length > 0) {
        <vtx-related-hosts [view]="view" />
      }
      <vtx-long-output [html]="status.longOutputHtml" />
    </ng-container>
  `,
  styleUrls: ['./facts.scss', './object-summary.component.scss'],
})
export class ObjectSummaryComponent {
  readonly object = input.required<ShownObject>();
  protected readonly hostKind = hostKind;
  protected readonly outputMarkup = outputMarkup;
  protected readonly stateColour = stateColour;
  protected readonly stateName = computed(() => {
    const { kind } = this.object().source;
    return stateLabel(kind, this.object().view()?.status.currentState);
  });
}
