import type { ListAnswer } from '../../shared/lists/lists.records';

export interface StatuspageRow {
  id: number;
  name: string;
  description: string;
  show_downtimes: boolean;
  show_downtime_comments: boolean;
  show_acknowledgements: boolean;
  show_acknowledgement_comments: boolean;
  public: boolean;
  allow_edit: boolean;
}

export interface StatuspageListAnswer extends ListAnswer {
  all_statuspages: StatuspageRow[];
}

export type StatuspageObjectKind = 'hostgroups' | 'servicegroups' | 'hosts' | 'services';

/** What a page says about one of its objects. */
export interface StatuspageObjectSettings {
  /** Empty: the object's own name is shown. */
  display_alias: string;
  /** Grouping identifiers with commas between them, or null. */
  group_tags: string | null;
}

/** The server answers it with at least `id` and `_joinData`. */
export interface StatuspageObject {
  key?: number;
  id: number;
  value?: string;
  _joinData: StatuspageObjectSettings;
}

interface Selection {
  _ids: number[];
}

/** What the form edits and sends. */
export interface StatuspageRecord {
  id?: number;
  uuid?: string;
  container_id: number | null;
  name: string;
  description: string;
  public: boolean;
  public_title: string;
  public_identifier: string | null;
  /** Seconds between two updates of the published page; as typed, once somebody has changed them. */
  public_refresh: number | string;
  show_downtimes: boolean;
  show_downtime_comments: boolean;
  show_acknowledgements: boolean;
  show_acknowledgement_comments: boolean;
  selected_hostgroups: Selection;
  selected_servicegroups: Selection;
  selected_hosts: Selection;
  selected_services: Selection;
  hostgroups: StatuspageObject[];
  servicegroups: StatuspageObject[];
  hosts: StatuspageObject[];
  services: StatuspageObject[];
}

export interface ServiceOption {
  key: number;
  value: { servicename: string };
}

export type StatuspageItemType = 'host' | 'service' | 'hostgroup' | 'servicegroup';

/** Times are texts in the user's zone. */
export interface StatuspageAcknowledgement {
  author_name: string;
  entry_time: string;
  /** Missing where the page keeps comments to itself. */
  comment_data?: string | null;
}

export interface StatuspageDowntime {
  authorName: string;
  scheduledStartTime: string;
  scheduledEndTime: string;
  /** Missing where the page keeps comments to itself. */
  commentData?: string | null;
}

/** One object of the page, in the words that the page has for it. */
export interface StatuspageItem {
  type: StatuspageItemType;
  id: number;
  name: string;
  /** "ok", "warning", "critical" …: names the classes of the state's colour. */
  cumulatedColor: string;
  /** Above 0: a problem. */
  cumulatedColorId: number;
  cumulatedStateName: string;
  lastStateChange?: string | null;
  acknowledgedProblemsText?: string | null;
  acknowledgeData?: StatuspageAcknowledgement[];
  downtimeData: StatuspageDowntime[];
  plannedDowntimeData: StatuspageDowntime[];
}

export interface StatuspageGroupedItems {
  /** The grouping identifier that these items share. */
  group: string;
  items: StatuspageItem[];
}

export interface StatuspageView {
  Statuspage: {
    statuspage: {
      name: string;
      description: string;
      cumulatedColor: string;
      cumulatedColorId: number;
      cumulatedHumanStatus: string;
      lastStateChange?: string | null;
      /** Classes of an icon. */
      cumulatedIcon: string;
      showAcknowledgements: boolean;
      showDowntimes: boolean;
    };
    groupedItems: StatuspageGroupedItems[];
  };
}
