import { ActedOnList, Action, ObjectEntry, objectEntries, RowAction, selectionEntries } from '../../shared/lists';
import { hostKind, ObjectKind } from '../states';
import { marker } from '../../shared/translation/marker';
import type { StatusActions, StatusRow } from './status-actions';
import { commandSigns } from '../commands/command-signs';

const may = (kind: ObjectKind, action: string): string => `${kind.controller}.${action}`;
const mayEdit = <Row>({ options }: ActedOnList<Row>, row: Row): boolean => options.mayEdit?.(row) ?? true;

export const acknowledgeSelected = <Row extends StatusRow>(actions: StatusActions<Row>): Action => ({
  label: marker('Acknowledge'),
  icon: commandSigns.acknowledge,
  permission: may(actions.kind, 'externalcommands'),
  run: () => actions.acknowledgeStatus(),
});

export const deleteSelected = <Row extends StatusRow>({ kind, list }: StatusActions<Row>): Action =>
  selectionEntries(kind.controller, list).delete;

export const disableSelected = <Row extends StatusRow>({ kind, list }: StatusActions<Row>): Action => ({
  ...selectionEntries(kind.controller, list).disable,
  ...(kind !== hostKind && { label: marker('Disable services') }),
});

export const addToGroup = <Row extends StatusRow>(actions: StatusActions<Row>): Action => ({
  label: actions.kind === hostKind ? marker('Add to host group') : marker('Add to service group'),
  icon: 'fa-solid fa-link',
  permission: `${actions.kind.name}groups.add`,
  run: () => actions.confirmAddToGroup(),
});

export const copySelected = <Row extends StatusRow>({ kind, list }: StatusActions<Row>): Action =>
  selectionEntries(kind.controller, list).copy;

export const editDetails = <Row extends StatusRow>(actions: StatusActions<Row>): Action => ({
  label: marker('Edit host details'),
  icon: 'fa-solid fa-gear',
  permission: may(actions.kind, 'edit_details'),
  run: () => actions.list.chosen.openTogether('edit_details'),
});

/** What else the monitoring core is asked to do with the ticked rows. */
export const otherCommands = <Row extends StatusRow>(actions: StatusActions<Row>): Action[] => {
  const permission = may(actions.kind, 'externalcommands');
  return [
    {
      label: marker('Set planned maintenance times'),
      icon: commandSigns.maintenance,
      permission,
      run: () => actions.toggleDowntimeModal(),
    },
    {
      label: marker('Reset check time'),
      icon: commandSigns.resetCheckTime,
      permission,
      run: () => actions.resetChecktime(),
    },
    {
      label: marker('Enable notifications'),
      icon: commandSigns.enableNotifications,
      permission,
      run: () => actions.enableNotifications(),
    },
    {
      label: marker('Disable notifications'),
      icon: commandSigns.disableNotifications,
      permission,
      run: () => actions.disableNotifications(),
    },
  ];
};

/** What the menu of a row can offer whatever the row's state is. */
export const rowEntries = <Row extends StatusRow>({
  kind,
  list,
}: StatusActions<Row>): Record<ObjectEntry, RowAction<Row>> => {
  const entries = objectEntries(kind.controller, list);
  return {
    ...entries,
    disable: { ...entries.disable, allow: undefined },
    delete: { ...entries.delete, allow: undefined },
  };
};

/** The menu of a host. Its first entry is also the row's button. */
export function hostRowActions<Row extends StatusRow>(actions: StatusActions<Row>): RowAction<Row>[] {
  const { list } = actions;
  const { edit, changelog, copy, usedBy } = rowEntries(actions);
  return [
    edit,
    {
      label: marker('Service list'),
      icon: 'fa-solid fa-list',
      permission: 'services.serviceList',
      route: (row) => `/services/serviceList/${list.options.item!(row).id}`,
      separated: true,
    },
    {
      label: marker('Host sharing'),
      icon: 'fa-solid fa-share-nodes',
      permission: 'hosts.sharing',
      allow: (row) => mayEdit(list, row),
      route: (row) => `/hosts/sharing/${list.options.item!(row).id}`,
    },
    changelog,
    copy,
    usedBy,
  ];
}

/** The menu of a service. */
export function serviceRowActions<Row extends StatusRow>(actions: StatusActions<Row>): RowAction<Row>[] {
  const { kind, list } = actions;
  const entries = rowEntries(actions);
  const allow = (row: Row): boolean => mayEdit(list, row);
  const permission = may(kind, 'externalcommands');
  return [
    entries.edit,
    {
      label: marker('Acknowledge'),
      icon: commandSigns.acknowledge,
      permission,
      allow,
      run: (row) => actions.acknowledgeStatus(row),
    },
    {
      label: marker('Set planned maintenance times'),
      icon: commandSigns.maintenance,
      permission,
      allow,
      run: (row) => actions.toggleDowntimeModal(row),
    },
    { ...entries.changelog, separated: true },
    entries.copy,
    entries.usedBy,
    { ...entries.disable, allow, separated: true },
    { ...entries.delete, allow },
  ];
}
