import { Component, computed, input } from '@angular/core';
import { HostsBrowserMenuComponent } from '../object-page/hosts-browser-menu/hosts-browser-menu.component';
import { ServicesBrowserMenuComponent } from '../object-page/services-browser-menu/services-browser-menu.component';
import { hostKind, ObjectKind } from '../states';

/**
 * The frame of a list about one host or service: the object's header, and below it the list that stands inside, which
 * takes the height that is left.
 */
@Component({
  selector: 'vtx-object-history',
  imports: [HostsBrowserMenuComponent, ServicesBrowserMenuComponent],
  template: `
    @if (kind() === hostKind) {
      <vtx-hosts-browser-menu [config]="hostConfig()" />
    } @else {
      <vtx-services-browser-menu [config]="serviceConfig()" />
    }
    <div><ng-content /></div>
  `,
  styles: `
    :host {
      block-size: 100%;
      display: flex;
      flex-direction: column;
    }

    vtx-hosts-browser-menu,
    vtx-services-browser-menu {
      padding-inline: var(--vtx-space-4);
    }

    div {
      flex: 1;
      min-block-size: 24rem;
    }
  `,
})
export class ObjectHistoryComponent {
  readonly kind = input.required<ObjectKind>();
  readonly objectId = input.required<number>();
  protected readonly hostKind = hostKind;
  private readonly buttons = { showReschedulingButton: false, showBackButton: true };
  protected readonly hostConfig = computed(() => ({ hostId: this.objectId(), ...this.buttons }));
  protected readonly serviceConfig = computed(() => ({ serviceId: this.objectId(), ...this.buttons }));
}
