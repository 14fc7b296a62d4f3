import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LocalStorageService } from '../../shared/platform';
import { HoststatusSimpleIconComponent } from '../states';
import { NotificationOverviewComponent } from './notification-overview.component';
import type { ObjectView } from './object-view';
import { RelatedHostsComponent, relatedHostsTexts } from './related-hosts.component';

const storageKey = 'objectSettingsOpen';

/**
 * What is around an object and who is told of it: folded up unless the user wants it, so that the graph or the services
 * below are in sight however much there is to say of a problem.
 */
@Component({
  selector: 'vtx-object-surroundings',
  imports: [HoststatusSimpleIconComponent, NotificationOverviewComponent, RelatedHostsComponent, TranslocoPipe],
  template: `
    <details #fold [open]="isOpen()" (toggle)="remember(fold.open)">
      <summary>
        @if (view().relatedHosts.length > 0) {
          <span>
            {{ heading() | transloco }}
            @for (host of ailingHosts(); track host.id) {
              <vtx-hoststatus-simple-icon [hoststatus]="host.currentState" [hardstate]="host.isHardstate" />
            }
          </span>
        }
        <span>
          {{ 'Notification overview' | transloco }}
          @if (view().status.isInMonitoring && !view().status.notifications_enabled) {
            <i
              class="fa-solid fa-bell-slash"
              role="img"
              [title]="('Notification enabled' | transloco) + ': ' + ('No' | transloco)"
            ></i>
          }
        </span>
      </summary>
      @if (view().relatedHosts.length > 0) {
        <vtx-related-hosts [view]="view()" />
      }
      <vtx-notification-overview [view]="view()" />
    </details>
  `,
  styleUrl: './object-surroundings.component.scss',
})
export class ObjectSurroundingsComponent {
  readonly view = input.required<ObjectView>();
  private readonly storage = inject(LocalStorageService);
  protected readonly isOpen = signal(this.storage.getItem(storageKey) === 'true');
  protected readonly heading = computed(() => relatedHostsTexts(this.view()).heading);
  /** What the closed fold must not keep to itself. */
  protected readonly ailingHosts = computed(() =>
    this.view().relatedHosts.filter(({ currentState }) => Number(currentState) > 0),
  );

  protected remember(isOpen: boolean): void {
    this.isOpen.set(isOpen);
    this.storage.setItem(storageKey, String(isOpen));
  }
}
