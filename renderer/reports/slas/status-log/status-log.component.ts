import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../../shared/actions';
import { CopyToClipboardComponent } from '../../../shared/clipboard';
import { BackButtonDirective } from '../../../shared/history';
import { Column, FilterField, ListPageComponent, RowTemplateDirective } from '../../../shared/lists';
import { PermissionsService } from '../../../shared/permissions/permissions.service';
import { marker } from '../../../shared/translation/marker';
import { isCalculated, VerdictComponent } from '../../report/verdict.component';
import { DeclineComponent } from './decline.component';
import type { StatusLog } from './status-log';

/** Period by period: how long an object was in which state, when it was out and why, and whether the agreement was kept. */
@Component({
  selector: 'vtx-status-log',
  imports: [
    BackButtonDirective,
    CopyToClipboardComponent,
    DeclineComponent,
    LabelLinkComponent,
    ListPageComponent,
    RowTemplateDirective,
    TranslocoPipe,
    VerdictComponent,
  ],
  templateUrl: './status-log.component.html',
  styleUrl: './status-log.component.scss',
})
export class StatusLogComponent {
  readonly log = input.required<StatusLog>();
  protected readonly permissions = inject(PermissionsService);
  protected readonly isCalculated = isCalculated;
  protected readonly columns: Column[] = [
    { heading: marker('Evaluation range'), width: 9.5 },
    { heading: marker('State summary'), width: 20, grow: 1 },
    { heading: marker('Outage overview'), width: 14, grow: 1 },
    { heading: marker('Goal (%)'), width: 5, align: 'end' },
    { heading: marker('Achieved (%)'), width: 7, align: 'end' },
    { heading: marker('Status'), width: 6.5 },
    { heading: marker('Loss since the period before'), icon: 'fa-solid fa-arrow-trend-down', width: 5 },
  ];
  protected readonly fields: FilterField[] = [
    { kind: 'moment', label: marker('From'), key: 'filter[from]' },
    { kind: 'moment', label: marker('To'), key: 'filter[to]' },
  ];
}
