import { inject } from '@angular/core';
import { catchError, EMPTY, map, Observable, of, startWith } from 'rxjs';
import { asRecord } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';
import type { ImportSource } from '../importers/importers.records';
import { dataSourceOf } from '../importers/importers.rules';
import { ImportersService } from '../importers/importers.service';
import { fieldsOf, OverviewEntry, overviewOf } from '../shared';

/** How an importer is set up, for the modals that import with it. Call it where a field of a component is set. */
export function importerOverview(): (importer: ImportSource) => Observable<readonly OverviewEntry[]> {
  const importers = inject(ImportersService);
  const translator = inject(Translator);
  return ({ name, data_source, config }) => {
    const facts: OverviewEntry[] = [
      { label: marker('Importer'), value: name },
      { label: marker('Data source'), value: translator.translate(dataSourceOf(data_source).value) },
    ];
    const mapping = asRecord(config)?.mapping;
    if (!mapping) return of(facts);
    return importers.loadConfig(data_source).pipe(
      map((answer) => [...facts, ...overviewOf(fieldsOf(answer), mapping)]),
      catchError(() => EMPTY),
      // Whose data is imported must be seen in any case
      startWith(facts),
    );
  };
}
