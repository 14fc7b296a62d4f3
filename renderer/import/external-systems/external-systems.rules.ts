import type { OptionGroup } from '../../shared/controls';
import type { ListParameters } from '../../shared/lists';
import { valuesOf } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import type {
  CustomMapping,
  DetectedObjectType,
  ExternalSystemRecord,
  HostgroupMapping,
} from './external-systems.records';

export const ExternalSystemListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'ExternalSystems.name',
  page: 1,
  direction: 'asc',
  'filter[ExternalSystems.id][]': [],
  'filter[ExternalSystems.name]': '',
  'filter[ExternalSystems.description]': '',
  'filter[ExternalSystems.api_url]': false,
});

export interface ExternalSystemType {
  key: string;
  value: string;
  /** An example of its API's address. */
  placeholder: string;
  help: string;
}

export const ExternalSystemTypes: readonly ExternalSystemType[] = [
  {
    key: 'idoit',
    value: marker('i-doit System'),
    placeholder: 'cmdb.example.org/src/jsonrpc.php',
    help: marker(
      'i-doit enables external access to the IT documentation via an application programming interface (API)',
    ),
  },
  {
    key: 'itop',
    value: marker('iTop System'),
    placeholder: 'itop.example.org/webservices/rest.php?version=1.3',
    help: marker('iTop enables external access to the IT documentation via an application programming interface (API)'),
  },
];

export const InterfaceTypes = [
  { key: 'custom', value: marker('Custom // an interface') },
  { key: 'PhysicalInterface', value: marker('PhysicalInterface') },
  { key: 'LogicalInterface', value: marker('LogicalInterface') },
];

export const freshSystem = (): ExternalSystemRecord => ({
  container_id: null,
  name: '',
  description: '',
  system_type: '',
  api_url: '',
  api_key: '',
  use_proxy: 0,
  object_type_ids: [],
  custom_data: { custom_mappings: [], hostgroup_mappings: [] },
});

export const freshCustomMapping = (): CustomMapping => ({
  classname: '',
  interface_type: 'custom',
  hostname: '',
  address: '',
  description: '',
  software: '',
});

export const freshHostgroupMapping = (): HostgroupMapping => ({
  classname: '',
  name_regex: '',
  ci_regex: '',
  container_id: 0,
});

/** The stored record for the form: lists that the server never had, or sends as records, become lists. */
export function editedSystem(stored: ExternalSystemRecord): ExternalSystemRecord {
  const { custom_mappings, hostgroup_mappings } = stored.custom_data ?? {};
  return {
    ...stored,
    object_type_ids: valuesOf(stored.object_type_ids),
    custom_data: {
      ...(Array.isArray(stored.custom_data) ? {} : stored.custom_data),
      custom_mappings: valuesOf(custom_mappings),
      hostgroup_mappings: valuesOf(hostgroup_mappings),
    },
  };
}

export interface ObjectTypeGroup extends OptionGroup {
  value: string;
  label: string;
  items: { value: number | string; label: string }[];
}

/** The options of a grouped select. Groups are told apart by their title alone. */
export function parseElementsForOptionGroup(objectTypes: readonly DetectedObjectType[]): ObjectTypeGroup[] {
  const groups = new Map<string, ObjectTypeGroup>();
  for (const { value } of objectTypes) {
    let group = groups.get(value.type_group_title);
    if (!group) {
      group = { value: value.type_group, label: value.type_group_title, items: [] };
      groups.set(value.type_group_title, group);
    }
    group.items.push({ value: value.id, label: value.title });
  }
  return [...groups.values()];
}

/**
 * The detected object types and those that were chosen before but aren't offered now: the select would drop them, and a
 * CMDB that answers only in part would cost the user's choice. The server writes ids as numbers or as texts.
 */
export function withChosenTypes(
  groups: readonly ObjectTypeGroup[],
  chosen: readonly (number | string)[],
  heading: string,
): ObjectTypeGroup[] {
  const left = new Map(chosen.map((id) => [String(id), id]));
  const offered = groups.map((group) => ({
    ...group,
    items: group.items.map((item) => {
      const value = left.get(String(item.value)) ?? item.value;
      left.delete(String(value));
      return { ...item, value };
    }),
  }));
  if (left.size === 0) return offered;
  return [...offered, { value: '', label: heading, items: [...left].map(([label, value]) => ({ value, label })) }];
}
