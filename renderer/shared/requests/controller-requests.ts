import { inject } from '@angular/core';
import { map, Observable } from 'rxjs';
import { asLists, Option } from '../records';
import { angular, QueryParameters } from './query-parameters';
import { ObjectId, serverPath } from './server-path';
import { RequestOptions, ServerRequests } from './server-requests';
import type { WriteResult } from './write-result';

/** What the server answers to a save: the stored record. */
export interface Saved {
  id: number;
}

/**
 * The requests that nearly every controller of the server has, from the controller's name ("contactgroups",
 * "map_module/maps"). A service names those that its screens use, with its records:
 *
 *     private readonly requests = new ControllerRequests('contactgroups', 'Contactgroup');
 *     readonly getIndex = this.requests.index<ContactgroupsAnswer>;
 */
export class ControllerRequests {
  private readonly requests = inject(ServerRequests);
  /** "contactgroups": the member of an answer that holds them. */
  private readonly many: string;

  constructor(
    private readonly controller: string,
    /** The name that a record is sent under. */
    private readonly model: string,
  ) {
    this.many = controller.slice(controller.lastIndexOf('/') + 1);
  }

  readonly index = <Answer>(parameters: QueryParameters): Observable<Answer> =>
    this.requests.read<Answer>(this.path('index'), parameters);

  /** For controllers whose filter is too long for an address. */
  readonly filteredIndex = <Answer>(parameters: QueryParameters, filter: object): Observable<Answer> =>
    this.requests.send<Answer>(this.path('index'), { filter }, parameters);

  /** The record that a form edits; also "view" and other pages about one object. */
  readonly one = <Answer>(id: ObjectId, action = 'edit', options?: RequestOptions): Observable<Answer> =>
    this.requests.read<Answer>(this.path(action, id), angular, options);

  readonly add = <Sent extends object, Answer = Saved>(record: Sent): Observable<WriteResult<Answer>> =>
    this.requests.write<Answer>(this.path('add'), { [this.model]: record });

  readonly edit = <Sent extends { id?: ObjectId }, Answer = Saved>(record: Sent): Observable<WriteResult<Answer>> =>
    this.requests.write<Answer>(this.path('edit', record.id), { [this.model]: record });

  /** Fails on a refusal, as do copies: their callers read each object's errors. */
  readonly delete = ({ id }: { id: ObjectId }): Observable<unknown> => this.requests.send(this.path('delete', id));

  /** The records that a copy page starts with. */
  readonly copySources = <Source>(ids: readonly ObjectId[]): Observable<Source[]> =>
    this.list<Source>(this.requests.read(this.path('copy', ...ids)));

  readonly saveCopies = (data: readonly object[]): Observable<unknown> =>
    this.requests.send(`/${this.controller}/copy/.json`, { data });

  readonly usedBy = <Answer>(id: ObjectId): Observable<Answer> => this.one<Answer>(id, 'usedBy');

  /** The containers that an object can be put into. */
  readonly loadContainers = (): Observable<{ containers: Option[] }> =>
    this.requests
      .read<{ containers: Option[] }>(this.path('loadContainers'), angular, { expects: ['containers'] })
      .pipe(map((answer) => asLists(answer, 'containers')));

  /** Options that match a typed text: the parameters carry it and what is chosen. */
  readonly loadByString = (parameters: QueryParameters, options?: RequestOptions): Observable<Option[]> =>
    this.options('ByString', parameters, options);

  readonly loadByContainerId = (
    containerId: ObjectId,
    parameters: QueryParameters = {},
    options?: RequestOptions,
  ): Observable<Option[]> => this.options('ByContainerId', { containerId, ...parameters }, options);

  private options(by: string, parameters: QueryParameters, options?: RequestOptions): Observable<Option[]> {
    const name = this.many.replace(/^./, (letter) => letter.toUpperCase());
    const path = this.path(`load${name}${by}`);
    return this.list<Option>(this.requests.read(path, { ...angular, ...parameters }, options));
  }

  private list<Entry>(answer: Observable<Record<string, Entry[]>>): Observable<Entry[]> {
    return answer.pipe(map((members) => asLists(members, this.many)[this.many] as Entry[]));
  }

  private path(action: string, ...ids: unknown[]): string | null {
    return serverPath(`/${[this.controller, action, ...ids.map(() => ':id')].join('/')}.json`, ...ids);
  }
}
