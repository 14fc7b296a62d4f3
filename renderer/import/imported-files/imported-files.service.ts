import { inject, Injectable } from '@angular/core';
import { Downloads } from '../../shared/downloads/downloads.service';
import { ControllerRequests, ObjectId, serverPath } from '../../shared/requests';
import type { Observable } from 'rxjs';
import type { ImportedFileListAnswer, ImportedFileView } from './imported-files.records';

/** The client of the server's imported files controller. */
@Injectable({ providedIn: 'root' })
export class ImportedFilesService {
  private readonly downloads = inject(Downloads);
  private readonly files = new ControllerRequests('import_module/imported_files', 'ImportedFile');
  readonly getIndex = this.files.index<ImportedFileListAnswer>;
  readonly delete = this.files.delete;

  getView(id: ObjectId): Observable<ImportedFileView> {
    return this.files.one<ImportedFileView>(id, 'view', { expects: ['filecontent'] });
  }

  download({ id, filename }: { id: number; filename: string }): void {
    this.downloads.save(serverPath('/import_module/ImportedFiles/download/:id', id), {}, filename);
  }
}
