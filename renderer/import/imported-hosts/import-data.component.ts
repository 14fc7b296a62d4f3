import { Component, computed, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, NEVER, Observable } from 'rxjs';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';
import type { ImportSource, SourceDataAnswer } from '../importers/importers.records';
import { dataSourceOf, isCsv } from '../importers/importers.rules';
import { ImportersService } from '../importers/importers.service';
import { ImportModalComponent, ImportRun, Outcome } from '../shared';
import { importerOverview } from './import-overview';
import { sourcePreview, sourceTexts } from './import-preview';

/** Imports hosts that the server reads from another system. It opens with each such importer that the service is given. */
@Component({
  selector: 'vtx-import-data',
  imports: [ImportModalComponent],
  template: `
    <vtx-import-modal
      modalId="importDataModal"
      overviewHeading="Overview importer configuration"
      [heading]="texts()?.title ?? fallbackTitle"
      [icon]="icon()"
      [previewHeading]="texts()?.heading ?? ''"
      [run]="run"
    />
  `,
})
export class ImportDataComponent {
  readonly completed = output<boolean>();
  private readonly importers = inject(ImportersService);
  private readonly translator = inject(Translator);
  protected readonly fallbackTitle = marker('Import data');
  protected readonly texts = computed(() => sourceTexts[this.run.source()?.data_source ?? '']);
  protected readonly icon = computed(() => dataSourceOf(this.run.source()?.data_source ?? '').icon);
  protected readonly run = new ImportRun<ImportSource, { message?: string }>({
    kind: 'hosts',
    overview: importerOverview(),
    fetch: (importer) =>
      this.read(importer).pipe(
        map((outcome) =>
          sourcePreview(outcome, importer.data_source, (text, values) => this.translator.translate(text, values)),
        ),
      ),
    readsAnew: true,
    start: (importer) => this.importers.startDataImport(importer),
    report: ({ message }) => message,
    completed: () => this.completed.emit(true),
  });

  constructor() {
    this.importers.modalImporter$$$.pipe(takeUntilDestroyed()).subscribe((importer) => {
      if (isCsv(importer.data_source)) this.run.close();
      else this.run.open(importer);
    });
  }

  private read(importer: ImportSource): Observable<Outcome<SourceDataAnswer>> {
    switch (importer.data_source) {
      case 'idoit':
        return this.importers.loadDataFromIdoit(importer);
      case 'vantorix_agent':
        return this.importers.loadDataFromVTXAgent(importer);
      case 'itop':
        return this.importers.loadDataFromITop(importer);
      case 'external_monitoring':
        return this.importers.loadDataFromExternalMonitoring(importer);
      default:
        return NEVER;
    }
  }
}
