import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { Downloads } from '../../shared/downloads/downloads.service';
import { asLists } from '../../shared/records';
import { ControllerRequests, ObjectId, serverPath, ServerRequests } from '../../shared/requests';
import type { ImportedFileListAnswer, ImportedFileView } from './imported-files.records';

/** The client of the server's imported files controller. */
@Injectable({ providedIn: 'root' })
export class ImportedFilesService {
  private readonly requests = inject(ServerRequests);
  private readonly downloads = inject(Downloads);
  private readonly files = new ControllerRequests('import_module/imported_files', 'ImportedFile');
  readonly getIndex = this.files.index<ImportedFileListAnswer>;

  delete({ id }: { id: ObjectId }): Observable<unknown> {
    return this.requests.send(serverPath('/import_module/imported_files/delete/:id.json', id), {}, {});
  }

  getView(id: ObjectId): Observable<ImportedFileView> {
    return this.files
      .one<ImportedFileView>(id, 'view', { expects: ['filecontent'] })
      .pipe(map((answer) => asLists(answer, 'filecontent')));
  }

  download({ id, filename }: { id: number; filename: string }): void {
    this.downloads.save(serverPath('/import_module/ImportedFiles/download/:id', id), {}, filename);
  }
}
