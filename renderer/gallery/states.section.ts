import { Component } from '@angular/core';
import { ActionsButtonComponent, ActionsButtonElementComponent, LabelLinkComponent } from '../shared/actions';
import {
  ApikeyDocModalComponent,
  BadgeOutlineComponent,
  IframeComponent,
  NotUsedByObjectComponent,
  UiBlockerComponent,
} from '../shared/elements';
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
