import { Component, computed, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { DropAreaComponent } from '../../shared/controls';
import { serverPath } from '../../shared/requests';
import { Translator } from '../../shared/translation/translator.service';
import type { CsvUploadAnswer, ImportSource } from '../importers/importers.records';
import { isCsv } from '../importers/importers.rules';
import { ImportersService } from '../importers/importers.service';
import { ImportModalComponent, ImportRun } from '../shared';
import { importerOverview } from './import-overview';
import { csvPreview } from './import-preview';

/** Imports hosts from a file. It opens with each importer for files that the service is given. */
@Component({
  selector: 'vtx-import-csv-data',
  imports: [DropAreaComponent, ImportModalComponent, TranslocoPipe],
  template: `
    <vtx-import-modal
      modalId="importCsvDataModal"
      overviewHeading="Overview importer configuration"
      previewHeading="CSV Data preview"
      icon="fa-solid fa-file-csv"
      [heading]="
        run.source()?.data_source === 'csv_without_header'
          ? 'Import CSV data without header'
          : 'Import CSV data with header'
      "
      [run]="run"
    >
      <ng-template #upload>
        <!-- Each importer gets an area of its own: a file of the one before must not arrive here -->
        @for (importer of sources(); track importer) {
          <vtx-drop-area
            single
            id="csvDropzone"
            accept=".csv"
            hint="Drop CSV file here or click to upload."
            [limit]="maxUploadLimit()?.value"
            [limitText]="('Max allowed file size: ' | transloco) + (maxUploadLimit()?.string ?? '')"
            [path]="pathFor(importer)"
            (started)="run.drop()"
            (removed)="run.drop()"
            (uploaded)="take(importer, $event)"
          />
        }
      </ng-template>
    </vtx-import-modal>
  `,
})
export class ImportCsvDataComponent {
  /** In megabytes, and as a text. */
  readonly maxUploadLimit = input<{ value: number; string: string }>();
  readonly completed = output<boolean>();
  private readonly importers = inject(ImportersService);
  private readonly translator = inject(Translator);
  protected readonly run = new ImportRun<ImportSource, { message?: string }>({
    kind: 'files with hosts',
    overview: importerOverview(),
    start: (importer, filename) => this.importers.startDataImport(importer, filename),
    report: ({ message }) => message,
    completed: () => this.completed.emit(true),
  });
  protected readonly sources = computed(() => [this.run.source()].filter((importer) => importer !== undefined));

  constructor() {
    this.importers.modalImporter$$$.pipe(takeUntilDestroyed()).subscribe((importer) => {
      if (isCsv(importer.data_source)) this.run.open(importer);
      else this.run.close();
    });
  }

  protected readonly pathFor = ({ id }: ImportSource): string | null =>
    serverPath('/import_module/importedHosts/importCsv/:id.json', id);

  protected take(importer: ImportSource, { response }: CsvUploadAnswer): void {
    if (importer !== this.run.source() || !response.filename) return;
    this.run.take(
      csvPreview(response, (text, values) => this.translator.translate(text, values)),
      response.filename,
    );
  }
}
