import { Component, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { map, of } from 'rxjs';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';
import type { ImportableSystem } from '../external-systems/external-systems.records';
import { ExternalSystemTypes } from '../external-systems/external-systems.rules';
import { ExternalSystemsService } from '../external-systems/external-systems.service';
import { ImportModalComponent, ImportRun } from '../shared';
import { itopPreview } from './imported-hostgroups.rules';

/** Imports the applications of an iTop system as host groups. It opens with each system that the service is given. */
@Component({
  selector: 'vtx-import-itop-data',
  imports: [ImportModalComponent, TranslocoPipe],
  template: `
    <vtx-import-modal
      modalId="importITopData"
      heading="Import host group data from iTop system!"
      overviewHeading="Overview external system configuration"
      previewHeading="iTop Data preview!"
      [run]="run"
    >
      @if (mayIgnoreSystem()) {
        <ng-template #options>
          <label class="form-check-label d-flex align-items-center gap-2">
            <input
              #box
              type="checkbox"
              class="form-check-input m-0"
              [checked]="ignoreExternalSystem()"
              (change)="ignoreExternalSystem.set(box.checked)"
            />
            {{ 'Ignore External System' | transloco }}
          </label>
          <div class="form-text">
            {{
              'Determines if the import will ignore which external system had imported the host. This can be useful if you need to import hosts from different external systems into one host group.'
                | transloco
            }}
          </div>
        </ng-template>
      }
    </vtx-import-modal>
  `,
})
export class ImportItopDataComponent {
  readonly completed = output<boolean>();
  protected readonly ignoreExternalSystem = signal(false);
  /** Only for users whose rights end somewhere: the others' imports look at all systems anyway. */
  protected readonly mayIgnoreSystem = signal(false);
  private readonly systems = inject(ExternalSystemsService);
  private readonly translator = inject(Translator);

  protected readonly run = new ImportRun<ImportableSystem, { message?: string }>({
    kind: 'host groups',
    overview: ({ name, system_type }) => {
      const type = ExternalSystemTypes.find(({ key }) => key === system_type)?.value;
      return of([
        { label: marker('Name'), value: name },
        { label: marker('System type'), value: type ? this.translator.translate(type) : system_type },
      ]);
    },
    fetch: (system) => {
      this.mayIgnoreSystem.set(false);
      if (system.system_type !== 'itop') {
        const message = this.translator.translate(marker('Host groups can only be imported from iTop systems.'));
        return of({ success: false, data: { message } });
      }
      return this.systems.loadDataFromITop(system).pipe(
        map((data) => {
          this.mayIgnoreSystem.set(data.hasRootPrivileges === false);
          return itopPreview(data);
        }),
      );
    },
    start: (system) => this.systems.startDataImport(system, this.mayIgnoreSystem() && this.ignoreExternalSystem()),
    report: ({ message }) => message,
    completed: () => this.completed.emit(true),
  });

  constructor() {
    this.systems.modalExternalSystem$.pipe(takeUntilDestroyed()).subscribe((system) => this.run.open(system));
  }
}
