import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { ContainersService } from '../../shared/containers';
import { optionLists, optionSource } from '../../shared/controls';
import { AwaitedValues, FormFieldComponent, FormPageComponent, FormState } from '../../shared/forms';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';
import { RuleRowsComponent } from '../shared';
import type { HostdefaultRecord } from './host-defaults.records';
import { editedHostdefault, freshHostdefault, matchFields } from './host-defaults.rules';
import { HostdefaultsService } from './host-defaults.service';
import { RuleSection, ruleSections } from './rule-sections';

/** For new ones, too. */
@Component({
  selector: 'vtx-hostdefaults-edit',
  imports: [FormFieldComponent, FormPageComponent, RuleRowsComponent, TranslocoPipe],
  templateUrl: './host-defaults-edit.component.html',
})
export class HostdefaultsEditComponent {
  readonly id = input<string>();
  private readonly hostdefaults = inject(HostdefaultsService);
  private readonly translator = inject(Translator);
  private readonly permissions = inject(PermissionsService);
  protected readonly form = new FormState<HostdefaultRecord, { id: number }>({
    id: this.id,
    fresh: freshHostdefault,
    load: (id) => this.hostdefaults.getEdit(id).pipe(map(editedHostdefault)),
    awaits: (): readonly AwaitedValues[] => [this.elements.awaited],
    save: (record) => (record.id ? this.hostdefaults.edit(record) : this.hostdefaults.createHostdefault(record)),
    title: marker('Host defaults'),
    fallback: '/import_module/HostDefaults/index',
  });

  private readonly containersService = inject(ContainersService);
  /** Of the host defaults, and of their hosts. */
  protected readonly containers = optionSource({
    keepsOwn: true,
    load: () => this.containersService.loadContainersByString(),
    selected: () => {
      const { container_id, host_container_id } = this.form.record();
      return [container_id, host_container_id].filter((id) => id !== null);
    },
  });
  /** The chosen container has said what it offers. */
  private readonly isOffered = signal(false);
  protected readonly elements = optionLists({
    load: () => this.hostdefaults.loadElements(this.form.record().container_id),
    taken: () => this.isOffered.set(true),
    selected: {
      sharingContainers: () => this.form.record().hostdefaults_to_containers_sharing._ids,
      hosttemplates: () => this.form.record().hosttemplate_id,
      satellites: () => this.form.record().satellite_id,
      servicetemplates: () =>
        [
          this.form.record().hostdefaults_to_servicetemplates,
          this.form.record().hostdefaults_to_servicetemplates_external_monitoring,
        ].flatMap((rules) => rules.map(({ servicetemplate_id }) => servicetemplate_id)),
      servicetemplategroups: () =>
        this.form.record().hostdefaults_to_servicetemplategroups.map((rule) => rule.servicetemplategroup_id),
      agentchecks: () => this.form.record().hostdefaults_to_agentchecks.map(({ agentcheck_id }) => agentcheck_id),
    },
    keyType: 'number',
  });
  protected readonly hasSatellites = computed(() => this.permissions.installedModules().includes('DistributeModule'));
  protected readonly sections = ruleSections(
    this.form.fields,
    matchFields.map(({ key, value }) => ({ key, value: this.translator.translate(value) })),
    (name) => this.elements.of(name),
  );

  constructor() {
    const container = computed(() => this.form.record().container_id);
    effect(() => {
      this.isOffered.set(false);
      if (container()) this.elements.load();
      else this.elements.clear();
    });
  }

  protected isMissing({ gives }: RuleSection): boolean {
    return this.isOffered() && this.elements.of(gives).options().length === 0;
  }
}
