import { Component, computed, inject, input, signal } from '@angular/core';
import { map, tap } from 'rxjs';
import { optionSource } from '../shared/controls';
import { FormFieldComponent, FormPageComponent, FormState } from '../shared/forms';
import { timeZoneOptions } from '../shared/time';
import { marker } from '../shared/translation/marker';
import type { SatelliteRecord } from './satellites.records';
import { editable, freshSatellite, syncMethods } from './satellites.rules';
import { SatellitesService } from './satellites.service';
import { translatedChoices } from './translated-choices';

/** For new satellites, too. */
@Component({
  selector: 'vtx-satellites-edit',
  imports: [FormFieldComponent, FormPageComponent],
  template: `
    <vtx-form-page
      section="Satellites"
      icon="fa-solid fa-satellite"
      heading="Edit satellite:"
      newHeading="Create new satellite"
      submitLabel="Update satellite"
      newSubmitLabel="Create satellite"
      fallback="/distribute_module/satellites/index"
      [subheading]="form.record().name"
      [form]="form"
    >
      <div class="card">
        <div class="card-body vtx-fields">
          <vtx-form-field required label="Container" [select]="form.fields.container_id" [options]="containers" />
          <vtx-form-field required label="Name" [text]="form.fields.name" />
          <vtx-form-field label="Description" [text]="form.fields.description" />
          <vtx-form-field required label="IP address" [text]="form.fields.address" />
          <vtx-form-field label="Sync method" [select]="form.fields.sync_method" [options]="methods()" />
          <vtx-form-field label="Time zone" [select]="form.fields.timezone" [options]="timezones()" />
        </div>
      </div>
    </vtx-form-page>
  `,
})
export class SatellitesEditComponent {
  readonly id = input<string>();
  private readonly satellites = inject(SatellitesService);
  private readonly stored = signal(freshSatellite());
  protected readonly form: FormState<SatelliteRecord, SatelliteRecord> = new FormState<
    SatelliteRecord,
    SatelliteRecord
  >({
    id: this.id,
    fresh: freshSatellite,
    load: (id) =>
      this.satellites.getEdit(id).pipe(
        tap(({ satellite }) => this.stored.set(satellite)),
        map(({ satellite }) => editable(satellite)),
      ),
    save: (satellite) =>
      satellite.id
        ? this.satellites.updateSatellite(satellite.id, { ...this.stored(), ...satellite })
        : this.satellites.addSatellite(satellite),
    title: marker('Satellite'),
    fallback: '/distribute_module/satellites/index',
  });
  protected readonly containers = optionSource({
    keepsOwn: true,
    load: () => this.satellites.loadAllContainers(),
    selected: () => this.form.record().container_id,
  });
  protected readonly methods = translatedChoices(syncMethods);
  protected readonly timezones = computed(() => timeZoneOptions(this.stored().timezone));
}
