import { Component, inject } from '@angular/core';
import { hostKind, serviceKind } from '../../../../monitoring/states';
import { BaseWidgetComponent, WidgetsService, WidgetState } from '../../../base-widget';
import { StateSharesComponent } from './state-shares.component';

const imports = [StateSharesComponent];
const template = `<vtx-state-shares [counts]="counts" [kind]="kind" />`;
const fullCircle = `<vtx-state-shares isFullCircle [counts]="counts" [kind]="kind" />`;

const countsOf = (widget: BaseWidgetComponent, widgets = inject(WidgetsService)) =>
  new WidgetState(widget, { load: () => widgets.loadStatusCount() });

@Component({ selector: 'vtx-hosts-piechart-widget', imports, template: fullCircle })
export class HostsPiechartWidgetComponent extends BaseWidgetComponent {
  protected readonly kind = hostKind;
  protected readonly counts = countsOf(this);
}

@Component({ selector: 'vtx-services-piechart-widget', imports, template: fullCircle })
export class ServicesPiechartWidgetComponent extends BaseWidgetComponent {
  protected readonly kind = serviceKind;
  protected readonly counts = countsOf(this);
}

@Component({ selector: 'vtx-hosts-piechart-widget180', imports, template })
export class HostsPiechartWidget180Component extends BaseWidgetComponent {
  protected readonly kind = hostKind;
  protected readonly counts = countsOf(this);
}

@Component({ selector: 'vtx-services-piechart-widget180', imports, template })
export class ServicesPiechartWidget180Component extends BaseWidgetComponent {
  protected readonly kind = serviceKind;
  protected readonly counts = countsOf(this);
}
