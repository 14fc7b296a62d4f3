import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import type { HostRecord } from '../hosts/hosts.records';
import { angular, ControllerRequests, ObjectId, serverPath, ServerRequests, WriteResult } from '../shared/requests';
import type {
  EventcorrelationListAnswer,
  EvcChoice,
  EvcDisplay,
  EvcEditAnswer,
  EvcHostUsedBy,
  EvcLayer,
  EvcServiceUsedBy,
  EvcTree,
  EvcTreeItem,
  EvcUsedHost,
  EvcViewAnswer,
  EvcVService,
  ServerId,
} from './eventcorrelations.records';
import { readItem, readLayer, readSummary, readTree, sentId, sentTree } from './tree/evc-tree';
import { asLists, asNumbers, valuesOf } from '../shared/records';

const controller = '/eventcorrelation_module/eventcorrelations';

/** The form with ids as the server writes them. */
const sentForm = (form: EvcVService): EvcVService<ServerId> => {
  const { service_scores, evc_node_id, old_service_ids, ...evc } = form.current_evc;
  return {
    ...form,
    service_ids: form.service_ids.map(sentId),
    current_evc: {
      ...evc,
      service_scores: service_scores.map((row) => ({ ...row, vService_id: sentId(row.vService_id) })),
      ...(evc_node_id === undefined ? {} : { evc_node_id: sentId(evc_node_id) }),
      ...(old_service_ids ? { old_service_ids: old_service_ids.map(sentId) } : {}),
    },
  };
};

/** What downtimes and disabled services count as is compared with the numbers of states. */
const withStates = <Answer extends EvcDisplay>(answer: Answer): Answer =>
  asNumbers(answer, 'stateForDisabledService', 'stateForDowntimedService');

/** The one client of the module's correlations. Here ids become texts, and the server's own again on their way back. */
@Injectable({ providedIn: 'root' })
export class EventcorrelationsService {
  private readonly requests = inject(ServerRequests);
  private readonly correlations = new ControllerRequests('eventcorrelation_module/eventcorrelations', 'Host');

  readonly getIndex = this.correlations.index<EventcorrelationListAnswer>;
  readonly add = this.correlations.add<HostRecord>;

  /** Both views of a correlation come in one answer; it must hold the one that is shown. */
  getEventcorrelationView(id: ObjectId, shown: 'evcTree' | 'evcSummaryTree' = 'evcTree'): Observable<EvcViewAnswer> {
    return this.requests
      .read<EvcViewAnswer<ServerId>>(serverPath(`${controller}/view/:id.json`, id), angular, { expects: [shown] })
      .pipe(
        map((answer) => ({
          ...withStates(answer),
          evcTree: readTree(answer.evcTree),
          evcSummaryTree: readSummary(answer.evcSummaryTree),
        })),
      );
  }

  getEventcorrelationEditCorrelation(id: ObjectId): Observable<EvcEditAnswer> {
    return this.requests
      .read<EvcEditAnswer<ServerId>>(serverPath(`${controller}/editCorrelation/:id.json`, id), angular, {
        expects: ['evcTree'],
      })
      .pipe(
        map((answer) => ({
          ...asLists(withStates(answer), 'servicetemplates'),
          evcTree: readTree(answer.evcTree),
        })),
      );
  }

  readonly delete = ({ id }: { id: ObjectId }): Observable<unknown> =>
    this.requests.send(serverPath(`${controller}/delete/:id.json`, id), {}, {});

  usedBy(id: ObjectId): Observable<EvcUsedHost> {
    return this.correlations.usedBy<{ usedBy: EvcUsedHost }>(id).pipe(map(({ usedBy }) => usedBy));
  }

  hostUsedBy(hostId: ObjectId): Observable<EvcHostUsedBy> {
    return this.correlations.one(hostId, 'hostUsedBy');
  }

  serviceUsedBy(serviceId: ObjectId): Observable<EvcServiceUsedBy> {
    return this.correlations.one(serviceId, 'serviceUsedBy');
  }

  /** Real services for the first layer. */
  loadServices(name: string, evcId: number, selected: readonly string[] = []): Observable<EvcChoice[]> {
    const body = { filter: { servicename: name }, selected: selected.map(sentId), notServiceId: evcId };
    return this.requests
      .send<{ services: readonly EvcChoice<ServerId>[] }>(`${controller}/loadServicesByString.json`, body)
      .pipe(map(({ services }) => valuesOf(services).map((choice) => ({ ...choice, key: String(choice.key) }))));
  }

  /** The new virtual service and its children, layer by layer. */
  validateModalAddVServices(form: EvcVService): Observable<Readonly<Record<string, EvcLayer>>> {
    return this.requests
      .send<{
        updates: Readonly<Record<string, EvcLayer<ServerId>>>;
      }>(`${controller}/validateModalAddVServices.json`, sentForm(form), angular, { expects: ['updates'] })
      .pipe(
        map(({ updates }) =>
          Object.fromEntries(Object.entries(updates).map(([index, layer]) => [index, readLayer(layer)])),
        ),
      );
  }

  /** On the first layer the virtual service's real services, as they are from now on. */
  validateModalEditVServices(form: EvcVService): Observable<EvcTreeItem[]> {
    // Without them the virtual service would lose its services
    const expects = form.current_evc.layerIndex === 1 ? ['services'] : [];
    return this.requests
      .send<{
        services?: readonly EvcTreeItem<ServerId>[];
      }>(`${controller}/validateModalEditVServices.json`, sentForm(form), angular, { expects })
      .pipe(map(({ services }) => valuesOf(services).map(readItem)));
  }

  saveCorrelation(id: number, tree: EvcTree): Observable<WriteResult<unknown>> {
    const path = serverPath(`${controller}/editCorrelation/:id.json`, id);
    return this.requests.write(path, { evcTree: sentTree(tree), evcId: id });
  }
}
