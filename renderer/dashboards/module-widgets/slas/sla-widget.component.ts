import { Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { hostKind, serviceKind } from '../../../monitoring/states';
import { asRecord } from '../../../shared/records';
import { BaseWidgetComponent, widgetFaces } from '../../base-widget';
import { ObjectCountComponent } from '../object-count.component';
import { results } from './results';
import { oneSlaOf, SlaChoiceComponent, SlaNotCalculatedComponent, SlaTitleComponent } from './sla-parts.component';
import type { ResultGroup } from './sla-widget.records';
import { SlaWidgetService } from './sla-widget.services';

/** How many hosts and services of an agreement keep it. */
@Component({
  selector: 'vtx-sla-widget',
  imports: [
    ObjectCountComponent,
    SlaChoiceComponent,
    SlaNotCalculatedComponent,
    SlaTitleComponent,
    TranslocoPipe,
    widgetFaces,
  ],
  template: `
    <vtx-widget-faces>
      <ng-template [vtxFront]="agreement" let-answer>
        @if (answer.sla; as sla) {
          <vtx-sla-title [id]="answer.config.Sla.id" [sla]="sla" />
          @if (asRecord(sla.hostsAndServicesOverview); as overview) {
            <table class="table table-sm m-0">
              <thead>
                <tr>
                  <td></td>
                  <th class="text-end">{{ 'Number of hosts' | transloco }}</th>
                  <th class="text-end">{{ 'Number of services' | transloco }}</th>
                </tr>
              </thead>
              <tbody>
                <tr>
                  <th>{{ 'Total' | transloco }}</th>
                  <td class="text-end vtx-figures">{{ overview.hosts.totalHosts }}</td>
                  <td class="text-end vtx-figures">{{ overview.services.totalServices }}</td>
                </tr>
                @for (result of results; track result.group) {
                  @let hosts = overview.hosts[result.group];
                  @let services = overview.services[result.group];
                  <tr>
                    <th [className]="hosts.count + services.count > 0 ? 'text-' + result.colour : 'text-muted'">
                      <i [className]="result.icon" aria-hidden="true"></i> {{ result.label | transloco }}
                    </th>
                    <td class="text-end">
                      <vtx-object-count [kind]="hostKind" [count]="hosts.count" [ids]="hosts.ids" />
                      <small class="text-muted">{{ shareOf(hosts) }}</small>
                    </td>
                    <td class="text-end">
                      <vtx-object-count [kind]="serviceKind" [count]="services.count" [ids]="services.ids" />
                      <small class="text-muted">{{ shareOf(services) }}</small>
                    </td>
                  </tr>
                }
              </tbody>
            </table>
          } @else {
            <vtx-sla-not-calculated />
          }
        } @else {
          <vtx-widget-empty [isReadonly]="isReadonly()" />
        }
      </ng-template>
      <ng-template vtxSettings>
        <vtx-sla-choice [field]="agreement.fields.Sla.id" [widgetId]="widgetInput().id" />
      </ng-template>
    </vtx-widget-faces>
  `,
  styles: `
    th {
      font-weight: 500;
    }

    small {
      display: inline-block;
      min-inline-size: 3.5rem;
    }
  `,
})
export class SlaWidgetComponent extends BaseWidgetComponent {
  protected readonly agreement = oneSlaOf(this, inject(SlaWidgetService));
  protected readonly asRecord = asRecord;
  protected readonly results = results;
  protected readonly hostKind = hostKind;
  protected readonly serviceKind = serviceKind;

  /** The server may have written the sign itself. */
  protected shareOf({ percentage = '' }: ResultGroup): string {
    return /\d$/.test(String(percentage)) ? `${percentage} %` : String(percentage);
  }
}
