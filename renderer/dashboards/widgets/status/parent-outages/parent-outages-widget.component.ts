import { Component, inject, Injectable, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { map, Observable } from 'rxjs';
import { HoststatusIconComponent, StatusRecord } from '../../../../monitoring/states';
import { LabelLinkComponent } from '../../../../shared/actions';
import { DebounceDirective } from '../../../../shared/controls';
import { NoRecordsComponent } from '../../../../shared/lists';
import { angular, ServerRequests } from '../../../../shared/requests';
import { BaseWidgetComponent, widgetFaces, WidgetState } from '../../../base-widget';

interface ParentOutages {
  parent_outages: readonly { Host: { id: number; name: string }; Hoststatus: StatusRecord }[];
}

@Injectable({ providedIn: 'root' })
export class ParentOutagesWidgetService {
  private readonly requests = inject(ServerRequests);

  getParentOutagesWidget(hostname: string): Observable<ParentOutages> {
    return this.requests.read(
      '/dashboards/parentOutagesWidget.json',
      { ...angular, 'filter[Hosts.name]': hostname },
      { expects: ['parent_outages'] },
    );
  }
}

/** Hosts whose failure cuts others off. */
@Component({
  selector: 'vtx-parent-outages-widget',
  imports: [
    DebounceDirective,
    HoststatusIconComponent,
    LabelLinkComponent,
    NoRecordsComponent,
    TranslocoPipe,
    widgetFaces,
  ],
  template: `
    <vtx-widget-faces>
      <ng-template [vtxFront]="outages" let-answer>
        @if (answer.hostname === '' && answer.parent_outages.length === 0) {
          <p class="good">
            <i class="fa-solid fa-circle-check" aria-hidden="true"></i> {{ 'No parent outages' | transloco }}
          </p>
        } @else {
          <input
            #field
            vtxDebounce
            type="text"
            class="form-control form-control-sm"
            aria-label="Hosts.name"
            [name]="'Hosts.name-' + widgetInput().id"
            [placeholder]="'Filter by host name' | transloco"
            [value]="hostname()"
            (debouncedValue)="onFilterChange(field.value)"
          />
          <ul>
            @for (outage of answer.parent_outages; track outage.Host.id) {
              <li>
                <vtx-hoststatus-icon [hoststatus]="outage.Hoststatus" />
                <vtx-label-link route="/hosts/browser" permissions="hosts.browser" [objectId]="outage.Host.id">{{
                  outage.Host.name
                }}</vtx-label-link>
              </li>
            } @empty {
              <li><vtx-no-records /></li>
            }
          </ul>
        }
      </ng-template>
    </vtx-widget-faces>
  `,
  styleUrl: './parent-outages-widget.component.scss',
})
export class ParentOutagesWidgetComponent extends BaseWidgetComponent {
  protected readonly hostname = signal('');
  private readonly service = inject(ParentOutagesWidgetService);
  /** The former rows stay until the next answer: only an empty answer about all hosts is good news. */
  protected readonly outages = new WidgetState(this, {
    load: () => {
      const hostname = this.hostname().trim();
      return this.service.getParentOutagesWidget(hostname).pipe(map((answer) => ({ ...answer, hostname })));
    },
  });

  protected onFilterChange(hostname: string): void {
    this.hostname.set(hostname);
    this.outages.reload();
  }
}
