import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { asFlags, type Option } from '../../shared/records';
import {
  ControllerRequests,
  ObjectId,
  QueryParameters,
  savedMember,
  serverPath,
  ServerRequests,
  WriteResult,
} from '../../shared/requests';
import { marker } from '../../shared/translation/marker';
import type { Automap, AutomapView } from './automaps.records';

type Stored = Automap & { id: number };

const fontSizes: readonly Option<string>[] = [
  { key: '1', value: marker('Smallest') },
  { key: '2', value: marker('Smaller') },
  { key: '3', value: marker('Small') },
  { key: '4', value: marker('Normal') },
  { key: '5', value: marker('Big') },
  { key: '6', value: marker('Bigger') },
  { key: '7', value: marker('Biggest') },
];

/** The one client of the server's automaps: searches whose hits are drawn as small signs. */
@Injectable({ providedIn: 'root' })
export class AutomapsService {
  private readonly requests = inject(ServerRequests);
  private readonly automaps = new ControllerRequests('automaps', 'Automap');

  readonly getIndex = this.automaps.index;
  readonly delete = this.automaps.delete;
  readonly getAutomapsCopy = this.automaps.copySources;
  readonly saveAutomapsCopy = this.automaps.saveCopies;
  readonly loadAutomapsByString = this.automaps.loadByString;

  loadContainers(): Observable<Option[]> {
    return this.automaps.loadContainers().pipe(map(({ containers }) => containers));
  }

  getMatchingHostAndServices(Automap: Automap): Observable<unknown> {
    return this.requests.send('/automaps/getMatchingHostAndServices.json', { Automap });
  }

  getFontSizes(): readonly Option<string>[] {
    return fontSizes;
  }

  add(Automap: Automap): Observable<WriteResult<Stored>> {
    return this.requests.write<{ automap: Stored }>('/automaps/add.json', { Automap }).pipe(savedMember('automap'));
  }

  getAutomapEdit(id: ObjectId): Observable<Stored> {
    return this.automaps.one<{ automap: Stored }>(id).pipe(map(({ automap }) => automap));
  }

  saveAutomapEdit(Automap: Stored): Observable<WriteResult<Stored>> {
    return this.requests
      .write<{ automap: Stored }>(serverPath('/automaps/edit/:id.json', Automap.id), { Automap })
      .pipe(savedMember('automap'));
  }

  view(id: ObjectId, parameters: QueryParameters): Observable<AutomapView> {
    return this.requests
      .read<AutomapView>(serverPath('/automaps/view/:id.json', id), parameters, { expects: ['automap'] })
      .pipe(
        map((answer) => ({
          ...answer,
          automap: asFlags(answer.automap, 'recursive', 'show_label', 'group_by_host'),
        })),
      );
  }
}
