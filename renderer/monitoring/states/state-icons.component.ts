import { Component, computed, input } from '@angular/core';
import { FlappingCirclesComponent } from './flapping-circles.component';
import { hostKind, serviceKind } from './object-kind';
import { cumulatedClass } from './state-look';
import { MaybeStatus, SimpleStatusIcon, StatusIcon } from './status-icon';

const template = `
  @if (icon.look.flapping) {
    <vtx-flapping-circles [class]="icon.look.textClass" [gap]="icon.flappingGap" [title]="icon.title" />
  } @else {
    <a [className]="icon.classes" [title]="icon.title" [attr.role]="icon.role"><ng-content /></a>
  }
`;
// The element is the dot itself: one element less for each row
const simple = { role: 'img', '[class]': 'icon.classes', '[title]': 'icon.title' };

@Component({ selector: 'vtx-hoststatus-icon', imports: [FlappingCirclesComponent], template })
export class HoststatusIconComponent {
  readonly hoststatus = input<MaybeStatus>();
  readonly statusCircleClass = input('status-circle');
  protected readonly icon = new StatusIcon(hostKind, this.hoststatus, this.statusCircleClass, 3);
}

@Component({ selector: 'vtx-servicestatus-icon', imports: [FlappingCirclesComponent], template })
export class ServicestatusIconComponent {
  readonly servicestatus = input<MaybeStatus>();
  readonly statusCircleClass = input('status-circle');
  protected readonly icon = new StatusIcon(serviceKind, this.servicestatus, this.statusCircleClass, 0);
}

@Component({ selector: 'vtx-hoststatus-simple-icon', template: '', host: simple })
export class HoststatusSimpleIconComponent {
  readonly hoststatus = input<number | null>();
  readonly hardstate = input<unknown>(true);
  protected readonly icon = new SimpleStatusIcon(hostKind, this.hoststatus, this.hardstate);
}

@Component({ selector: 'vtx-servicestatus-simple-icon', template: '', host: simple })
export class ServicestatusSimpleIconComponent {
  readonly servicestatus = input<number | null>();
  readonly hardstate = input<unknown>(true);
  protected readonly icon = new SimpleStatusIcon(serviceKind, this.servicestatus, this.hardstate);
}

/** The worst state of a host's services, as the server computes it. */
@Component({
  selector: 'vtx-service-cumulated-status-icon',
  template: `<i [class]="'fa-solid fa-gears ' + color()"></i>`,
})
export class ServiceCumulatedStatusIconComponent {
  readonly cumulatedState = input<number | null>(-1);
  protected readonly color = computed(() => cumulatedClass(this.cumulatedState()));
}
