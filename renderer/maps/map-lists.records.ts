import type { ListAnswer } from '../shared/lists/lists.records';

/** What the map forms edit and send; the interval is in seconds there. */
export interface MapRecord {
  id?: number;
  name: string;
  title: string;
  refresh_interval: number;
  containers: { _ids: number[] };
  satellites: { _ids: number[] };
}

export interface MapListAnswer extends ListAnswer {
  all_maps: readonly { id: number; name: string; title: string; allowEdit: boolean }[];
}

export interface MapEditAnswer {
  /** The interval comes in milliseconds. */
  map: { Map: MapRecord };
  requiredContainers: number[];
  areContainersChangeable: boolean;
}

/** The interval comes in milliseconds. */
export interface MapCopySource {
  id: number;
  name: string;
  title: string;
  refresh_interval: number;
}

export interface RotationRow {
  id: number;
  name: string;
  /** Seconds for each map. */
  interval: number;
  allowEdit: boolean;
  /** The maps in their order, joined by commas. */
  ids?: string;
  first_id?: number;
}

export interface RotationListAnswer extends ListAnswer {
  all_rotations: readonly RotationRow[];
}

export interface RotationRecord {
  name: string;
  interval: number;
  container_id: number[];
  Map: number[];
}

export interface RotationEditAnswer {
  rotation: {
    name: string;
    interval: number | string;
    containers: readonly { id: number }[];
    maps: readonly { id: number | string }[];
  };
  requiredContainers: number[];
  areContainersChangeable: boolean;
}
