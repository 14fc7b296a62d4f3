import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { angular, serverPath, serverPathOfKey, ServerRequests, WriteResult } from '../../shared/requests';
import type { DocumentationRecord, WikiCatalogue, WikiRecord } from './documentations.records';

const viewPath = (uuid: string, type: string): string | null => {
  const path = serverPath('/documentations/view/:uuid', uuid);
  return path && serverPathOfKey(`${path}/:key.json`, type);
};

/** What users have written down about their objects, and the help that comes with the server. */
@Injectable({ providedIn: 'root' })
export class DocumentationsService {
  private readonly requests = inject(ServerRequests);

  getView(uuid: string, type: string): Observable<DocumentationRecord> {
    return this.requests.read(viewPath(uuid, type), angular, { expects: ['docuExists'] });
  }

  save(uuid: string, type: string, content: string): Observable<WriteResult<true>> {
    return this.requests
      .write(viewPath(uuid, type), { content })
      .pipe(map((result) => (result.success ? { success: true, data: true } : result)));
  }

  getWiki(): Observable<WikiCatalogue> {
    return this.requests.read('/documentations/wiki.json', angular, { expects: ['documentations'] });
  }

  getWikiRecord(category: string, documentation: string): Observable<WikiRecord> {
    return this.requests.send('/documentations/wiki.json', { category, documentation }, angular, {
      expects: ['documentation.name', 'html'],
    });
  }
}
