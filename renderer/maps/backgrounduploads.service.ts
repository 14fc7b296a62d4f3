import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { UploadAnswer } from '../shared/controls';
import type { Option } from '../shared/records';
import { ObjectId, QueryParameters, serverPath, ServerRequests, WriteResult } from '../shared/requests';
import type { MapBackground, MapIconset, MapUpload } from './maps.records';

const controller = '/map_module/backgroundUploads';

/** The pictures that maps are made of, as the server keeps them for all maps. */
@Injectable({ providedIn: 'root' })
export class BackgrounduploadsService {
  private readonly requests = inject(ServerRequests);

  /** Fails on a refusal, as does the next one: what the server says of it is told to the user. */
  deleteBackground(filename: string): Observable<UploadAnswer> {
    return this.requests.send('/map_module/BackgroundUploads/delete.json', { filename });
  }

  deleteIconImage(filename: string): Observable<UploadAnswer> {
    return this.requests.send('/map_module/BackgroundUploads/deleteIcon.json', { filename });
  }

  getBackgrounds(parameters: QueryParameters): Observable<{ backgrounds: MapBackground[] }> {
    return this.requests.read(`${controller}/backgrounds.json`, parameters);
  }

  getIcons(parameters: QueryParameters): Observable<{ icons: string[] }> {
    return this.requests.read(`${controller}/icons.json`, parameters);
  }

  getIconsets(parameters: QueryParameters): Observable<{ iconsets: MapIconset[] }> {
    return this.requests.read(`${controller}/iconsets.json`, parameters);
  }

  getMapUploadWithContainers(id: ObjectId): Observable<{ MapUpload: MapUpload }> {
    return this.requests.read(serverPath(`${controller}/editContainers/:id.json`, id));
  }

  loadContainers(): Observable<{ containers: Option[] }> {
    return this.requests.read(`${controller}/loadContainers.json`);
  }

  /** The containers that an uploaded file belongs to. */
  updateUploadedFile(upload: MapUpload): Observable<WriteResult<unknown>> {
    return this.requests.write(serverPath(`${controller}/editContainers/:id.json`, upload.id), { MapUpload: upload });
  }

  delete({ id }: { id: ObjectId }): Observable<unknown> {
    return this.requests.send(`${controller}/delete.json`, { filename: id });
  }
}
