import type { ListAnswer } from '../shared/lists/lists.records';
import type { ListOrRecord, Option } from '../shared/records';

/** How a virtual service combines the services below it; the names are the server's own. */
export enum EventcorrelationOperators {
  AND = 'and',
  OR = 'or',
  EQ = 'eq',
  MIN = 'min',
  SCORESCLALARGREATER = 'scorescalargreater',
  SCORESCLALARLESSER = 'scorescalarlesser',
  SCORERANGEINCLUSIVE = 'scorerangeinclusive',
  SCORERANGEEXCLUSIVE = 'scorerangeexclusive',
}

/** Which way a tree is drawn, from its result to the real services. Where one is stored, it is the member's name. */
export enum EvcTreeDirection {
  RIGHT_TO_LEFT = 'RL',
  BOTTOM_TO_TOP = 'BT',
  LEFT_TO_RIGHT = 'LR',
  TOP_TO_BOTTOM = 'TB',
}

export type ConnectionLine = 'straight' | 'segment' | 'bezier';
export type ScoredState = 'warning' | 'critical' | 'unknown';

type Amount = number | null;

/** What an item adds to its parent's total, for each state that it can be in. */
export type EvcScores = Record<`score_${ScoredState}`, Amount>;
/** From where on, or between which bounds, a total gives a state. */
export type EvcThresholds = Record<`operator_${ScoredState}_${'min' | 'max'}`, Amount>;

export interface EvcServicestatus {
  currentState?: number | null;
  scheduledDowntimeDepth?: number;
  problemHasBeenAcknowledged?: boolean;
  acknowledgement_type?: number;
}

export interface EvcService {
  id: number;
  name: string;
  servicename: string;
  servicetemplate_id: number;
  disabled: boolean | number;
  /** 2 for a virtual service. */
  service_type: number;
  host?: { id: number; name: string };
  servicestatus?: EvcServicestatus | null;
}

/** What uses a virtual service outside its tree. */
export type EvcUser = string | { name?: string; message?: string };

/** One service of a tree. `Id` is what the server writes; inside the client it is always a text. */
export interface EvcTreeItem<Id = string> extends Partial<EvcScores>, Partial<EvcThresholds> {
  id: Id;
  /** The virtual service that it belongs to, one layer up. */
  parent_id: Id | null;
  service_id: number;
  service: EvcService;
  /** Nothing for a real service. */
  operator: string | null;
  usedBy?: readonly EvcUser[];
  isUsedInScoringOperator?: boolean;
}

/** The children of one virtual service under its id; an item without a parent stands alone under "<id>_vService". */
export type EvcLayer<Id = string> = Readonly<Record<string, readonly EvcTreeItem<Id>[]>>;

/** Layer 0 holds real services, the last layer the one that holds the result. */
export type EvcTree<Id = string> = readonly EvcLayer<Id>[];

export type ServerId = number | string;

/** What the module's settings say about drawing, in the answers of both the view and the editor. */
export interface EvcDisplay {
  showInfoForDisabledService: number | boolean;
  disabledServices: number;
  stateForDisabledService: number;
  downtimedServices: number;
  /** -1: a service in a downtime counts with its own state. */
  stateForDowntimedService: number;
  animated: number | boolean;
  connectionLine: ConnectionLine;
}

export interface EvcRootElement {
  host?: { id: number; name: string; uuid: string };
}

/** A cell of the summary: its virtual services span the rows of the services below them. */
export interface EvcSummaryCell extends Partial<EvcScores> {
  serviceId: number;
  hostName?: string;
  serviceName: string;
  /** In the first cell of a row also -1 (not monitored) and -2 (disabled). */
  current_state: number | null;
  serviceCounter: number;
  scheduledDowntimeDepth?: number;
  problemHasBeenAcknowledged?: boolean;
  isUsedInScoringOperator?: boolean;
  disabled?: boolean | number;
  operator?: string | null;
}

export interface EvcViewAnswer<Id = string> extends EvcDisplay {
  evcTree: EvcTree<Id>;
  evcSummaryTree: readonly (readonly EvcSummaryCell[])[];
  rootElement: EvcRootElement | null;
  hasWritePermission: boolean;
}

export interface EvcEditAnswer<Id = string> extends EvcDisplay {
  evcTree: EvcTree<Id>;
  rootElement: EvcRootElement | null;
  servicetemplates: readonly Option[];
}

/** A service that can be chosen below a virtual one. */
export interface EvcChoice<Id = string> {
  key: Id;
  value: {
    Service: { id: ServerId; name?: string; servicename: string; disabled?: boolean | number };
    Host: { id: number; name: string };
  };
  /** It belongs to another virtual service. */
  vServiceInUse: boolean;
}

/** A row of the score matrix: what one child adds in each state. */
export interface EvcServiceScore<Id = string> extends EvcScores {
  vService_id: Id;
  display_name: string;
}

/** What the modal edits and the server checks. */
export interface EvcVService<Id = string> extends EvcThresholds, EvcScores {
  servicename: string;
  servicetemplate_id: number;
  service_ids: Id[];
  operator: EventcorrelationOperators | null;
  operator_modifier: number | null;
  current_evc: {
    id: number;
    /** The layer of the children of a new virtual service, but an existing one's own layer. */
    layerIndex: number;
    mode: 'add' | 'edit';
    service_scores: EvcServiceScore<Id>[];
    evc_node_id?: Id;
    old_service_ids?: Id[];
  };
}

export interface EventcorrelationRow {
  Host: { id: number; name: string; description: string; disabled: boolean | number };
  hasViewPermission: boolean;
  hasWritePermission: boolean;
}

export interface EventcorrelationListAnswer extends ListAnswer {
  all_evc_hosts: EventcorrelationRow[];
}

/** A correlation that uses something; the three pages get it in two forms. */
export interface EvcUserHost {
  id: number;
  name: string;
  description: string;
}
export interface EvcPermissions {
  hasViewPermission: boolean;
  hasWritePermission: boolean;
}
export type EvcUsedByEntry = { EvcHosts: EvcUserHost & EvcPermissions } | ({ Hosts: EvcUserHost } & EvcPermissions);
type Entries = ListOrRecord<EvcUsedByEntry>;

export interface EvcUsedHost {
  id?: number;
  name: string;
  usedBy: Entries;
}
export interface EvcHostUsedBy {
  host: { id: number; name: string };
  eventcorrelations: Entries;
}
export interface EvcServiceUsedBy {
  service: { id: number; servicename: string; host?: { name: string } };
  eventcorrelations: Entries;
}
