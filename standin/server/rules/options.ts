import type { Identified, Ids } from '../world/records';
import { isRecord, numbersIn, plain, type Call } from './call';
import type { Collection } from './collection';
import { matches, readCriteria } from './filter';

export interface Option {
  key: number;
  value: string;
}

const optionLimit = 100;

export const labelOf = (collection: Collection, item: Identified): string =>
  collection.label?.(item) ?? ('name' in item ? String(item.name) : `#${item.id}`);

const containersOf = (item: object): number[] => {
  // a group is a container itself and serves the one it lies in
  if ('container' in item && isRecord(item.container)) return [Number(item.container['parent_id'])];
  if ('containers' in item && isRecord(item.containers)) return (item.containers as unknown as Ids)._ids;
  return 'container_id' in item ? [Number(item.container_id)] : [];
};

/** Objects serve the containers below their own; a form for one container also offers what lies inside it. */
function serves(call: Call, item: object, container: number): boolean {
  const own = containersOf(item);
  if (own.length === 0 || container <= 1) return true;
  return own.some((id) => call.world.isBelow(container, id) || call.world.isBelow(id, container));
}

/** `{key, value}` entries of a container that match the typed text; of those already selected, all that it has. */
export function optionsOf(collection: Collection, call: Call): Option[] {
  const selected = new Set(numbersIn([...call.query.getAll('selected[]'), ...numbersIn(call.body['selected'])]));
  const container = Number(call.query.get('containerId') ?? call.body['containerId'] ?? call.ids[0] ?? 0);
  // other switches of a search, such as "Services.disabled", say nothing about the label
  const texts = [...readCriteria(call).values()].filter(({ isList, key }) => !isList && /name$/i.test(key));
  const withDisabled = call.query.get('includeDisabled') !== 'false';
  const options: Option[] = [];
  const chosen: Option[] = [];
  for (const item of collection.items) {
    const option = { key: item.id, value: labelOf(collection, item) };
    if (selected.has(item.id) && serves(call, item, container)) chosen.push(option);
    else if (
      options.length < optionLimit &&
      (collection.options?.(item) ?? true) &&
      (withDisabled || !('disabled' in item && item.disabled)) &&
      serves(call, item, container) &&
      texts.every((criterion) => matches(option.value, criterion))
    ) {
      options.push(option);
    }
  }
  return [...chosen, ...options];
}

const elementNames = [
  'commands contacts contactgroups containers hostgroups hosts hosttemplates satellites',
  'servicegroups servicetemplates servicetemplategroups timeperiods users usergroups',
]
  .join(' ')
  .split(' ');

/** Every list that a form may want for a container, under the names that forms use. */
export function elementsFor(call: Call): Record<string, Option[]> {
  const elements: Record<string, Option[]> = {};
  for (const name of elementNames) {
    const collection = call.collections.named(name);
    if (collection) elements[name] = optionsOf(collection, call);
  }
  return { ...elements, checkperiods: elements['timeperiods'] ?? [], sharingContainers: elements['containers'] ?? [] };
}

/** Options such as "host/service", each under a heading with the part before the "/". */
function grouped(options: Option[]): object[] {
  const groups = new Map<string, { value: number; label: string }[]>();
  for (const { key, value } of options) {
    const [heading = '', ...rest] = value.split('/');
    groups.set(heading, [...(groups.get(heading) ?? []), { value: key, label: rest.join('/') }]);
  }
  return [...groups].map(([label, items]) => ({ label, items }));
}

/**
 * "loadHostgroupsByString" or "loadContainers" on any controller gives the options of that kind;
 * undefined when the action names no known kind.
 */
export function loadAnswer(action: string, call: Call): object | undefined {
  const match = /^load(.+?)(By[A-Z].*|ForAngular)?$/.exec(action);
  const name = match?.[1];
  if (name === undefined) return undefined;
  if (plain(name) === 'elements') return elementsFor(call);
  const collection = call.collections.named(name);
  if (!collection) return undefined;
  const options = optionsOf(collection, call);
  const key = name.charAt(0).toLowerCase() + name.slice(1);
  return { [key]: /ForOptionGroup$/i.test(action) ? grouped(options) : options };
}
