import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { CopyToClipboardComponent } from '../../shared/clipboard';
import { PermissionDirective } from '../../shared/permissions/permission.directive';
import { LocalStorageService } from '../../shared/platform';
import { asRecord } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { hostKind, HoststatusSimpleIconComponent } from '../states';
import { NotificationOverviewComponent } from './notification-overview.component';
import type { ObjectView } from './object-view';

const storageKey = 'objectSettingsOpen';

/**
 * What is around an object and how it is checked: folded up unless the user wants it, so that the graph or the services
 * below are in sight however much there is to say of a problem.
 */
@Component({
  selector: 'vtx-object-settings',
  imports: [
    CopyToClipboardComponent,
    HoststatusSimpleIconComponent,
    LabelLinkComponent,
    NgTemplateOutlet,
    NotificationOverviewComponent,
    PermissionDirective,
    TranslocoPipe,
  ],
  templateUrl: './object-settings.component.html',
  styleUrl: './object-settings.component.scss',
})
export class ObjectSettingsComponent {
  readonly view = input.required<ObjectView>();
  /** Only the hosts around it. */
  readonly brief = input(false);
  private readonly storage = inject(LocalStorageService);
  protected readonly isOpen = signal(this.storage.getItem(storageKey) === 'true');
  /** What the closed fold must not keep to itself. */
  protected readonly ailingHosts = computed(() =>
    this.view().relatedHosts.filter(({ currentState }) => Number(currentState) > 0),
  );
  protected readonly texts = computed(() =>
    this.view().kind === hostKind
      ? {
          related: marker('Parent host overview'),
          state: marker('Parent host state'),
          name: marker('Parent host name'),
        }
      : { related: marker('Host state overview'), state: marker('Host state'), name: marker('Host name') },
  );
  protected readonly checkCommand = computed(() => asRecord(this.view().record.checkCommand)?.Command?.name);
  protected readonly checkPeriod = computed(() => asRecord(this.view().record.checkPeriod)?.name);

  protected remember(isOpen: boolean): void {
    this.isOpen.set(isOpen);
    this.storage.setItem(storageKey, String(isOpen));
  }
}
