import { Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { CopyToClipboardComponent } from '../../shared/clipboard';
import { BrowserMenuLoaderComponent, LoadedNoticeComponent, ShownValue } from '../../shared/loaders';
import { TooltipDirective } from '../../shared/overlays';
import { PermissionDirective } from '../../shared/permissions/permission.directive';
import {
  hostKind,
  HoststatusIconComponent,
  ObjectKind,
  objectRoute,
  serviceKind,
  ServicestatusIconComponent,
} from '../states';
import { marker } from '../../shared/translation/marker';
import type { ObjectStatus } from './object-page.records';
import { commandSigns } from '../commands/command-signs';
import { ObjectView, takesCommands } from './object-view';
import { actionSigns } from '../../shared/actions/action-signs';

/** By the server's word for an object without a state of its kind. */
const otherStates: Partial<Record<string, string>> = {
  'not monitored': marker('Not Monitored'),
  'not-monitored': marker('Not Monitored'),
  disabled: marker('Disabled'),
};

/** What the header shows, whatever the server calls it. */
export interface HeaderRecord {
  id: number;
  uuid: string;
  name: string;
  docuExists: boolean;
  /** Absent where only the object's own record tells. */
  allowEdit: boolean | undefined;
  /** Absent when the answer leaves the state out: then only the buttons are shown. */
  status: (ObjectStatus & { humanState?: string }) | undefined;
  address: string;
  /** For a service. */
  host?: { id: number; name: string; textClass: string };
}

/**
 * The line on top of every page about one host or service: its state and name, and the way to its other pages. The twins
 * `vtx-hosts-browser-menu` and `vtx-services-browser-menu` load the record.
 */
@Component({
  selector: 'vtx-object-header',
  imports: [
    BrowserMenuLoaderComponent,
    CopyToClipboardComponent,
    HoststatusIconComponent,
    LoadedNoticeComponent,
    PermissionDirective,
    RouterLink,
    ServicestatusIconComponent,
    TooltipDirective,
    TranslocoPipe,
  ],
  templateUrl: './object-header.component.html',
  styleUrl: './object-header.component.scss',
})
export class ObjectHeaderComponent {
  readonly kind = input.required<ObjectKind>();
  readonly data = input.required<HeaderRecord | undefined>();
  /** What the data comes from: says when it failed. */
  readonly loaded = input<ShownValue<unknown>>();
  /** On the object's own page: what its record allows. */
  readonly view = input<ObjectView>();
  readonly showBackButton = input(false);
  readonly showReschedulingButton = input(false);
  readonly toggleRescheduling = output<true>();

  protected readonly resetSign = commandSigns.resetCheckTime;
  protected readonly hostKind = hostKind;
  protected readonly objectRoute = objectRoute;
  protected readonly mayCommand = computed(() => {
    const view = this.view();
    return view !== undefined && takesCommands(view);
  });
  protected readonly links = computed(() => {
    const { controller, name } = this.kind();
    const mayEdit = this.data()?.allowEdit ?? this.view()?.object.allowEdit ?? false;
    const id = this.data()?.id;
    return [
      {
        label: marker('Notifications'),
        icon: 'fa-solid fa-envelope',
        permission: `notifications.${name}Notification`,
        url: `/notifications/${name}Notification/${id}`,
      },
      {
        label: marker('Check history'),
        icon: 'fa-solid fa-square-check',
        permission: `${name}checks.index`,
        url: `/${name}checks/index/${id}`,
      },
      {
        label: marker('State history'),
        icon: 'fa-solid fa-clock-rotate-left',
        permission: `statehistories.${name}`,
        url: `/statehistories/${name}/${id}`,
      },
      {
        label: marker('Acknowledgement history'),
        icon: 'fa-solid fa-user',
        permission: `acknowledgements.${name}`,
        url: `/acknowledgements/${name}/${id}`,
      },
      ...(mayEdit
        ? [
            {
              label: marker('Edit'),
              icon: actionSigns.edit,
              permission: `${controller}.edit`,
              url: `/${controller}/edit/${id}`,
            },
          ]
        : []),
    ];
  });
  protected readonly isService = computed(() => this.kind() === serviceKind);
  protected readonly stateName = computed(() => {
    const name = this.data()?.status?.humanState ?? '';
    return this.kind().states.find((state) => state.name === name)?.label ?? otherStates[name] ?? name;
  });
}
