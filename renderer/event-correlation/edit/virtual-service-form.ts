import { isFlagSet } from '../../shared/records';
import type {
  EvcChoice,
  EvcLayer,
  EvcScores,
  EvcServiceScore,
  EvcTree,
  EvcTreeItem,
  EvcVService,
  ScoredState,
} from '../eventcorrelations.records';
import { childrenOf, itemsOf, noScores, optionKey, scoresOf } from '../tree/evc-tree';
import { getParsedOperator, isScoreOperator, thresholdsOf } from '../tree/operators';

/** A new virtual service on top of services of the given layer. */
export const EvcVServiceDefault = (id: number, layerIndex: number): EvcVService => ({
  servicename: '',
  servicetemplate_id: 0,
  service_ids: [],
  operator: null,
  operator_modifier: 0,
  ...thresholdsOf({}),
  ...noScores,
  current_evc: { id, layerIndex, mode: 'add', service_scores: [] },
});

const isDisabled = (service: { disabled?: boolean | number }): boolean => isFlagSet(service.disabled);

const displayName = (
  host: { name: string } | undefined,
  service: { servicename: string; disabled?: boolean | number },
) => `${host?.name ?? ''}/${service.servicename}${isDisabled(service) ? ' 🔌' : ''}`;

const scoreRow = (item: EvcTreeItem, layerIndex: number): EvcServiceScore => ({
  vService_id: optionKey(item, layerIndex),
  display_name: displayName(item.service.host, item.service),
  ...scoresOf(item),
});

/** An existing virtual service with its children, as the modal edits it. */
export function formOf(id: number, tree: EvcTree, layerIndex: number, item: EvcTreeItem): EvcVService {
  const children = childrenOf(tree, layerIndex, item.id);
  const keys = children.map((child) => optionKey(child, layerIndex - 1));
  const { operator, modifier } = getParsedOperator(item.operator);
  return {
    servicename: item.service.name,
    servicetemplate_id: item.service.servicetemplate_id,
    service_ids: keys,
    operator,
    operator_modifier: modifier,
    ...thresholdsOf(item),
    ...scoresOf(item),
    current_evc: {
      id,
      layerIndex,
      mode: 'edit',
      evc_node_id: item.id,
      old_service_ids: keys,
      service_scores: children.map((child) => scoreRow(child, layerIndex - 1)),
    },
  };
}

/** Everything on a layer as a choice; what has another parent than the edited one is taken. */
export const choicesIn = (layer: EvcLayer | undefined, layerIndex: number, editedId?: string): EvcChoice[] =>
  itemsOf(layer).map((item) => {
    const key = optionKey(item, layerIndex);
    const { name, servicename, disabled, host } = item.service;
    return {
      key,
      value: { Service: { id: key, name, servicename, disabled }, Host: host ?? { id: 0, name: '' } },
      vServiceInUse: item.parent_id !== null && item.parent_id !== editedId,
    };
  });

/**
 * The server says which real services can be chosen: one may well count in several virtual services. Those of the edited one
 * stay a choice where the server leaves them out, as far as they are chosen or sought.
 */
export function withOwn(
  offered: readonly EvcChoice[],
  layer: EvcLayer | undefined,
  editedId?: string,
  { search = '', selected = [] }: { search?: string; selected?: readonly unknown[] } = {},
): EvcChoice[] {
  const own = editedId === undefined ? [] : choicesIn({ [editedId]: layer?.[editedId] ?? [] }, 0, editedId);
  const keys = new Set(own.map(({ key }) => key));
  const found = new Set(offered.map(({ key }) => key));
  const isMeant = ({ key, value: { Host, Service } }: EvcChoice): boolean =>
    selected.includes(key) || displayName(Host, Service).toLowerCase().includes(search.toLowerCase());
  return [
    ...offered.map((choice) => (keys.has(choice.key) ? { ...choice, vServiceInUse: false } : choice)),
    ...own.filter((choice) => !found.has(choice.key) && isMeant(choice)),
  ];
}

export interface ChoiceGroup {
  label: string;
  value: number;
  items: { label: string; value: string; disabled: boolean }[];
}

/** One group for each host, by their ids. */
export function reformatServicesForOptionGroupSelect(choices: readonly EvcChoice[]): ChoiceGroup[] {
  const hosts: Record<string, ChoiceGroup> = {};
  for (const { key, value, vServiceInUse } of choices) {
    const { Host, Service } = value;
    const group = (hosts[Host.id] ??= { label: Host.name, value: Host.id, items: [] });
    group.items.push({ label: displayName(Host, Service), value: key, disabled: vServiceInUse });
  }
  return Object.values(hosts);
}

/** A row for each chosen child; what was entered stays as long as the child does. */
export function updatedScores(
  rows: readonly EvcServiceScore[],
  chosen: readonly string[],
  nameOf: (key: string) => string | undefined,
): EvcServiceScore[] {
  const kept = rows.filter(({ vService_id }) => chosen.includes(vService_id));
  const known = new Set(kept.map(({ vService_id }) => vService_id));
  const added = chosen
    .filter((key) => !known.has(key))
    .flatMap((key): EvcServiceScore[] => {
      const display_name = nameOf(key);
      if (display_name === undefined) console.warn(`Could not find service for id ${key}`);
      return display_name === undefined ? [] : [{ vService_id: key, display_name, ...noScores }];
    });
  return [...kept, ...added];
}

export const withScoreRows = (form: EvcVService, nameOf: (key: string) => string | undefined): EvcVService =>
  isScoreOperator(form.operator)
    ? {
        ...form,
        current_evc: {
          ...form.current_evc,
          service_scores: updatedScores(form.current_evc.service_scores, form.service_ids, nameOf),
        },
      }
    : form;

export const scoreSum = (rows: readonly EvcScores[], state: ScoredState): number =>
  rows.reduce((sum, row) => sum + (row[`score_${state}`] ?? 0), 0);
