import { Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { FormFieldComponent, FormPageComponent, FormState } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';
import { EventcorrelationSettingsService } from '../eventcorrelation-settings.service';
import { EditedSettings, withOptionBits, withSwitches } from './configuration-options';

const monitoringSystems = [
  { key: 'statusengine', value: marker('Statusengine Event Broker (Naemon and Naemon) (Recommend)') },
  { key: 'naemon', value: marker('Query Handler (Naemon only - naemon.qh) (Recommend over nagios.cmd)') },
  { key: 'nagios', value: marker('External commands pipe (Nagios and Nameon - nagios.cmd)') },
];
const disabledStates = [
  { key: 0, value: marker('Ok') },
  { key: 1, value: marker('Warning') },
  { key: 2, value: marker('Critical') },
  { key: 3, value: marker('Unknown') },
];
const downtimeStates = [{ key: -1, value: marker('Actual service state') }, ...disabledStates];
const connectionLines = [
  { key: 'straight', value: marker('Straight') },
  { key: 'segment', value: marker('Segment') },
  { key: 'bezier', value: marker('Bezier') },
];

@Component({
  selector: 'vtx-eventcorrelation-settings-index',
  imports: [FormFieldComponent, FormPageComponent, TranslocoPipe],
  template: `
    <vtx-form-page
      settings
      section="Configuration"
      icon="fa-solid fa-gears"
      heading="Event Correlation Globals"
      submitLabel="Save settings"
      fallback="/eventcorrelation_module/eventcorrelation_settings/index"
      [form]="form"
    >
      <div class="alert alert-warning" role="alert">
        <i class="fa-solid fa-triangle-exclamation me-1" aria-hidden="true"></i>
        <strong>{{ 'These settings apply to all event correlations.' | transloco }}</strong>
        {{ 'A change can turn the states of results, and so cause notifications.' | transloco }}
      </div>
      <section class="card mb-3">
        <div class="card-header">
          <h2>{{ 'Evaluation' | transloco }}</h2>
        </div>
        <div class="card-body vtx-fields">
          <vtx-form-field
            id="EVC_CONSIDER_STATETYPE"
            label="Consider state type"
            help="Only hard states count; a service with a soft problem is still ok."
            [checkbox]="form.fields.EVC_CONSIDER_STATETYPE"
          />
          <vtx-form-field
            id="EVC_CONSIDER_STATE_COUNT"
            label="Consider state count"
            [checkbox]="form.fields.EVC_CONSIDER_STATE_COUNT"
          />
          <vtx-form-field
            id="EVC_REFLECT_CRITICAL_STATE"
            label="Reflect critical state"
            [checkbox]="form.fields.EVC_REFLECT_CRITICAL_STATE"
          />
          <vtx-form-field
            id="MonitoringSystems"
            label="Interface to the monitoring core"
            [select]="form.fields.monitoring_system"
            [options]="monitoringSystems()"
          />
          <vtx-form-field
            id="StatusForServiceInDowntime"
            label="Services in downtime count as"
            [select]="form.fields.status_downtime_service"
            [options]="downtimeStates()"
          />
          <vtx-form-field
            id="StatusForDisabledService"
            label="Disabled services count as"
            [select]="form.fields.status_disabled_service"
            [options]="disabledStates()"
          />
        </div>
      </section>
      <section class="card">
        <div class="card-header">
          <h2>{{ 'Display' | transloco }}</h2>
        </div>
        <div class="card-body vtx-fields">
          <vtx-form-field
            id="EVC_SHOW_INFO_FOR_DISABLED_SERVICES"
            label="Show a notice on disabled services"
            [checkbox]="form.fields.EVC_SHOW_INFO_FOR_DISABLED_SERVICES"
          />
          <vtx-form-field
            id="EVC_ANIMATE_CONNECTIONS"
            label="Animate connections"
            [checkbox]="form.fields.EVC_ANIMATE_CONNECTIONS"
          />
          <vtx-form-field
            id="ConnectionLineTypes"
            label="Connection lines"
            [select]="form.fields.connection_line"
            [options]="connectionLines()"
          />
          <vtx-form-field
            required
            id="subject_length_limit"
            label="Subject length limit"
            placeholder="78"
            help="Longer subjects of notifications are cut."
            [number]="form.fields.subject_length_limit"
          />
        </div>
      </section>
    </vtx-form-page>
  `,
})
export class EventcorrelationSettingsIndexComponent {
  private readonly settings = inject(EventcorrelationSettingsService);
  private readonly translator = inject(Translator);
  protected readonly form = new FormState<EditedSettings>({
    fresh: () =>
      withSwitches({
        configuration_option: 0,
        monitoring_system: '',
        status_downtime_service: 0,
        status_disabled_service: 0,
        connection_line: 'bezier',
        subject_length_limit: null,
      }),
    load: () => this.settings.getEventcorrelationSettings().pipe(map(withSwitches)),
    save: (record) => this.settings.save(withOptionBits(record)),
    title: marker('Data'),
    report: () => ({ message: this.translator.translate(marker('saved successfully')) }),
    fallback: '/eventcorrelation_module/eventcorrelations/index',
    // The settings stay open, as they were saved
    saved: () => undefined,
  });
  private readonly translated = <Key>(options: readonly { key: Key; value: string }[]) =>
    computed(() => options.map(({ key, value }) => ({ key, value: this.translator.translate(value) })));
  protected readonly monitoringSystems = this.translated(monitoringSystems);
  protected readonly downtimeStates = this.translated(downtimeStates);
  protected readonly disabledStates = this.translated(disabledStates);
  protected readonly connectionLines = this.translated(connectionLines);
}
