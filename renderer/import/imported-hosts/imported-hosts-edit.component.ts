import { Component, computed, effect, inject, input } from '@angular/core';
import { disabled } from '@angular/forms/signals';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { RegexHelperTooltipComponent } from '../../shared/clipboard';
import { optionLists, optionSource, SelectComponent } from '../../shared/controls';
import { AwaitedValues, FieldComponent, FormFieldComponent, FormPageComponent, FormState } from '../../shared/forms';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';
import { SourceTextDirective } from '../shared';
import type { ImportedHostRecord } from './imported-hosts.records';
import { editedHost, freshHost, hasFlag, ImportedHostFlagsEnum } from './imported-hosts.rules';
import { ImportedhostsService } from './imported-hosts.service';

const ROOT_CONTAINER = 1;

/** What a host will get once it is monitored. Where it came from can't be changed. */
@Component({
  selector: 'vtx-imported-hosts-edit',
  imports: [
    FieldComponent,
    FormFieldComponent,
    FormPageComponent,
    RegexHelperTooltipComponent,
    SelectComponent,
    SourceTextDirective,
    TranslocoPipe,
  ],
  templateUrl: './imported-hosts-edit.component.html',
})
export class ImportedHostsEditComponent {
  readonly id = input.required<string>();
  private readonly hosts = inject(ImportedhostsService);
  private readonly permissions = inject(PermissionsService);
  protected readonly form = new FormState<ImportedHostRecord>({
    id: this.id,
    fresh: freshHost,
    load: (id) => this.hosts.getEdit(id).pipe(map(editedHost)),
    awaits: (): readonly AwaitedValues[] => [this.elements.awaited],
    save: (record) => this.hosts.saveImportedHostEdit(record),
    schema: (host) => {
      const locked = [
        host.container_id,
        host.imported_hosts_to_containers_sharing._ids,
        host.hosttemplate_id,
        host.satellite_id,
        host.imported_hosts_to_servicetemplates._ids,
        host.imported_hosts_to_servicetemplategroups._ids,
      ];
      for (const field of locked) disabled<unknown>(field, { when: ({ valueOf }) => valueOf(host.readonly) });
      disabled(host.satellite_id, {
        when: ({ valueOf }) => hasFlag(valueOf(host.flags), ImportedHostFlagsEnum.FLAG_MARKED_FOR_DISABLE),
      });
    },
    title: marker('Imported host'),
    link: () => ['/import_module/ImportedHosts/edit', this.id()],
    fallback: '/import_module/ImportedHosts/index',
  });
  protected readonly containers = optionSource({
    keepsOwn: true,
    load: () => this.hosts.loadContainers(),
    selected: () => this.form.record().container_id,
  });
  protected readonly elements = optionLists({
    load: () => this.hosts.loadElements(this.form.record().container_id),
    selected: {
      sharingContainers: () => this.form.record().imported_hosts_to_containers_sharing._ids,
      hosttemplates: () => this.form.record().hosttemplate_id,
      servicetemplates: () => this.form.record().imported_hosts_to_servicetemplates._ids,
      servicetemplategroups: () => this.form.record().imported_hosts_to_servicetemplategroups._ids,
      satellites: () => this.form.record().satellite_id,
      agentchecks: () => this.form.record().imported_hosts_to_agentchecks.map(({ agentcheck_id }) => agentcheck_id),
    },
  });
  private readonly container = computed(() => this.form.record().container_id);
  protected readonly containerCaution = computed(() => {
    if (!this.container()) return marker('Please select a container.');
    return this.container() === ROOT_CONTAINER ? marker("Objects in /root can't be moved to other containers") : '';
  });

  protected readonly hasSatellites = computed(() => this.permissions.installedModules().includes('DistributeModule'));
  protected readonly mayBrowse = computed(() => this.permissions.may('hosts.browser'));
  protected readonly isToBeDisabled = computed(() =>
    hasFlag(this.form.record().flags, ImportedHostFlagsEnum.FLAG_MARKED_FOR_DISABLE),
  );

  constructor() {
    effect(() => {
      if (this.container()) this.elements.load();
    });
  }
}
