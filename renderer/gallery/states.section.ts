import { Component } from '@angular/core';
import { ActionsButtonComponent, ActionsButtonElementComponent, LabelLinkComponent } from '../shared/actions';
import { ApikeyDocModalComponent } from '../shared/secrets/apikey-doc-modal.component';
import { BadgeOutlineComponent } from '../monitoring/states/badge-outline.component';
import { IframeComponent } from '../shared/frames/iframe.component';
import { NotUsedByObjectComponent } from '../shared/used-by/not-used-by-object.component';
import { UiBlockerComponent } from '../shared/loaders/ui-blocker.component';
import {
  AcknowledgementIconComponent,
  DowntimeIconComponent,
  TimeperiodDetailsTooltipComponent,
} from '../monitoring/hover-details';
import {
  BlockLoaderComponent,
  BrowserLoaderComponent,
  BrowserMenuLoaderComponent,
  ChartLoaderComponent,
  FormLoaderComponent,
  TableLoaderComponent,
  ToasterLoaderComponent,
} from '../shared/loaders';
import {
  HoststatusIconComponent,
  HoststatusSimpleIconComponent,
  ServiceCumulatedStatusIconComponent,
  ServicestatusIconComponent,
  ServicestatusSimpleIconComponent,
} from '../monitoring/states';

/** States, hover details, loaders and small elements in all their forms. */
@Component({
  selector: 'vtx-gallery-states',
  imports: [
    AcknowledgementIconComponent,
    ActionsButtonComponent,
    ActionsButtonElementComponent,
    ApikeyDocModalComponent,
    BadgeOutlineComponent,
    BlockLoaderComponent,
    BrowserLoaderComponent,
    BrowserMenuLoaderComponent,
    ChartLoaderComponent,
    DowntimeIconComponent,
    FormLoaderComponent,
    HoststatusIconComponent,
    HoststatusSimpleIconComponent,
    IframeComponent,
    LabelLinkComponent,
    NotUsedByObjectComponent,
    ServiceCumulatedStatusIconComponent,
    ServicestatusIconComponent,
    ServicestatusSimpleIconComponent,
    TableLoaderComponent,
    TimeperiodDetailsTooltipComponent,
    ToasterLoaderComponent,
    UiBlockerComponent,
  ],
  templateUrl: './states.section.html',
})
export class StatesSection {
  protected readonly states = [0, 1, 2, 3, null];
  protected readonly actionButtons = [
    { permission: 'hosts.edit', style: 'default' },
    { permission: 'hosts.nothing', style: 'default' },
    { permission: 'hosts.edit', style: 'primary' },
  ];
  protected readonly colors = ['primary', 'secondary', 'success', 'info', 'warning', 'danger'];
  protected readonly status = (currentState: number | null, isHardstate = true, isFlapping = false) => ({
    currentState,
    isHardstate,
    isFlapping,
  });
}
