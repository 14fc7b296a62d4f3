import type { Action, RowAction } from '../lists';
import { hostKind, ObjectKind, objectRoute } from '../states';
import { marker } from '../translation/marker';
import type { StatusActions, StatusRow } from './status-actions';

const may = (kind: ObjectKind, action: string): string => `${kind.controller}.${action}`;
const icons = {
  acknowledge: 'fa-solid fa-user',
  downtime: 'fa-solid fa-power-off',
  copy: 'fa-solid fa-copy',
  delete: 'fa-solid fa-trash',
  disable: 'fa-solid fa-plug',
};

/** The buttons below a status list: what operators do with problems all day, and deleting. */
export const statusMassActions = <Row extends StatusRow>(actions: StatusActions<Row>): Action[] => [
  {
    label: marker('Acknowledge'),
    icon: icons.acknowledge,
    permission: may(actions.kind, 'externalcommands'),
    run: () => actions.acknowledgeStatus(),
  },
  deleteSelected(actions),
];

export const deleteSelected = <Row extends StatusRow>({ kind, list }: StatusActions<Row>): Action => ({
  label: marker('Delete selected'),
  icon: icons.delete,
  permission: may(kind, 'delete'),
  danger: true,
  run: () => list.toggleDeleteAllModal(),
});

export const disableSelected = <Row extends StatusRow>({ kind, list }: StatusActions<Row>): Action => ({
  label: kind === hostKind ? marker('Disable') : marker('Disable services'),
  icon: icons.disable,
  permission: may(kind, 'deactivate'),
  run: () => list.toggleDisableModal(),
});

export const addToGroup = <Row extends StatusRow>(actions: StatusActions<Row>): Action => ({
  label: actions.kind === hostKind ? marker('Add to host group') : marker('Add to service group'),
  icon: 'fa-solid fa-link',
  permission: `${actions.kind.name}groups.add`,
  run: () => actions.confirmAddToGroup(),
});

/** The menu "More actions" of a status list. */
export const statusMoreActions = <Row extends StatusRow>(actions: StatusActions<Row>): Action[] => {
  const permission = may(actions.kind, 'externalcommands');
  return [
    {
      label: marker('Set planned maintenance times'),
      icon: icons.downtime,
      permission,
      run: () => actions.toggleDowntimeModal(),
    },
    {
      label: marker('Reset check time'),
      icon: 'fa-solid fa-arrows-rotate',
      permission,
      run: () => actions.resetChecktime(),
    },
    {
      label: marker('Enable notifications'),
      icon: 'fa-solid fa-bell',
      permission,
      run: () => actions.enableNotifications(),
    },
    {
      label: marker('Disable notifications'),
      icon: 'fa-solid fa-bell-slash',
      permission,
      run: () => actions.disableNotifications(),
    },
    addToGroup(actions),
    disableSelected(actions),
  ];
};

/** The menu of one row. Its first entry is also the row's button. */
export function statusRowActions<Row extends StatusRow>(actions: StatusActions<Row>): RowAction<Row>[] {
  const { kind, list } = actions;
  const idOf = (row: Row): number => list.options.item!(row).id;
  const mayEdit = (row: Row): boolean => list.options.mayEdit?.(row) ?? true;
  const commands = may(kind, 'externalcommands');
  return [
    {
      label: marker('Edit'),
      icon: 'fa-solid fa-gear',
      permission: may(kind, 'edit'),
      allow: mayEdit,
      route: (row) => objectRoute(kind, 'edit', idOf(row)),
    },
    {
      label: marker('Acknowledge'),
      icon: icons.acknowledge,
      permission: commands,
      allow: mayEdit,
      run: (row) => actions.acknowledgeStatus(row),
    },
    {
      label: marker('Set planned maintenance times'),
      icon: icons.downtime,
      permission: commands,
      allow: mayEdit,
      run: (row) => actions.toggleDowntimeModal(row),
    },
    ...(kind === hostKind
      ? [
          {
            label: marker('Service list'),
            icon: 'fa-solid fa-list',
            permission: 'services.serviceList',
            separated: true,
            route: (row: Row) => `/services/serviceList/${idOf(row)}`,
          },
        ]
      : []),
    ...objectRowActions(actions),
  ];
}

/** The entries that a row of either kind offers whatever its state. */
export function objectRowActions<Row extends StatusRow>({ kind, list }: StatusActions<Row>): RowAction<Row>[] {
  const idOf = (row: Row): number => list.options.item!(row).id;
  return [
    {
      label: marker('Changelog'),
      icon: 'fa-solid fa-timeline',
      permission: 'changelogs.index',
      separated: kind !== hostKind,
      route: (row) => `/changelogs/entity/${kind.name}/${idOf(row)}`,
    },
    {
      label: marker('Copy'),
      icon: icons.copy,
      permission: may(kind, 'copy'),
      route: (row) => objectRoute(kind, 'copy', idOf(row)),
    },
    {
      label: marker('Used By'),
      icon: 'fa-solid fa-reply-all',
      permission: may(kind, 'usedBy'),
      route: (row) => objectRoute(kind, 'usedBy', idOf(row)),
    },
    {
      label: marker('Disable'),
      icon: icons.disable,
      permission: may(kind, 'deactivate'),
      allow: (row) => list.options.mayEdit?.(row) ?? true,
      separated: true,
      run: (row) => list.toggleDisableModal(row),
    },
    {
      label: marker('Delete'),
      icon: icons.delete,
      permission: may(kind, 'delete'),
      danger: true,
      run: (row) => list.toggleDeleteAllModal(row),
    },
  ];
}
