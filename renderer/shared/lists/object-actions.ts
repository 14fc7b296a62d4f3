import type { PermissionPath } from '../permissions/check-permission';
import { marker } from '../translation/marker';
import type { Action, RowAction } from './actions';
import type { ActedOnList } from './list-options';
import { actionSigns } from '../actions/action-signs';

/** What the menu of a configured object usually offers. */
export type ObjectEntry = 'edit' | 'changelog' | 'usedBy' | 'copy' | 'disable' | 'delete';
/** The usual buttons for the ticked objects. */
export type SelectionEntry = 'copy' | 'enable' | 'disable' | 'delete';

/** The right to an action of a controller: "map_module/maps" has "mapmodule.maps.edit". */
export const rightTo = (controller: string, action: string): PermissionPath =>
  `${controller.replace(/_/g, '').replace('/', '.')}.${action}`;

/** "contactgroups" → "contactgroup": the name of one object in the addresses of change logs. */
const singular = (controller: string): string => controller.replace(/^.*\//, '').replace(/s$/, '');

/** The usual entries of a row's menu, from the controller's name. */
export function objectEntries<Row>(controller: string, list: ActedOnList<Row>): Record<ObjectEntry, RowAction<Row>> {
  const { item, mayEdit, keepsMenu } = list.options;
  const page = (action: string) => (row: Row) => `/${controller}/${action}/${item!(row).id}`;
  const allow = mayEdit && !keepsMenu ? (row: Row): boolean => mayEdit(row) : undefined;
  return {
    edit: {
      label: marker('Edit'),
      icon: actionSigns.edit,
      permission: rightTo(controller, 'edit'),
      allow,
      route: page('edit'),
    },
    changelog: {
      label: marker('Changelog'),
      icon: actionSigns.changelog,
      permission: 'changelogs.index',
      route: (row) => `/changelogs/entity/${singular(controller)}/${item!(row).id}`,
    },
    usedBy: {
      label: marker('Used By'),
      icon: actionSigns.usedBy,
      permission: rightTo(controller, 'usedBy'),
      route: page('usedBy'),
    },
    copy: {
      label: marker('Copy'),
      icon: actionSigns.copy,
      permission: rightTo(controller, 'copy'),
      route: page('copy'),
    },
    disable: {
      label: marker('Disable'),
      icon: actionSigns.disable,
      permission: rightTo(controller, 'deactivate'),
      allow,
      run: (row) => list.chosen.toggleDisableModal(row),
    },
    delete: {
      label: marker('Delete'),
      icon: actionSigns.delete,
      permission: rightTo(controller, 'delete'),
      danger: true,
      allow,
      run: (row) => list.chosen.toggleDeleteAllModal(row),
    },
  };
}

/** The usual buttons below a list, from the controller's name. */
export function selectionEntries<Row>(controller: string, list: ActedOnList<Row>): Record<SelectionEntry, Action> {
  return {
    copy: {
      label: marker('Copy'),
      icon: actionSigns.copy,
      permission: rightTo(controller, 'copy'),
      run: () => list.chosen.openTogether('copy'),
    },
    enable: {
      label: marker('Enable'),
      icon: actionSigns.enable,
      permission: rightTo(controller, 'enable'),
      run: () => list.chosen.toggleEnableModal(),
    },
    disable: {
      label: marker('Disable'),
      icon: actionSigns.disable,
      permission: rightTo(controller, 'deactivate'),
      run: () => list.chosen.toggleDisableModal(),
    },
    delete: {
      label: marker('Delete selected'),
      icon: actionSigns.delete,
      permission: rightTo(controller, 'delete'),
      danger: true,
      run: () => list.chosen.toggleDeleteAllModal(),
    },
  };
}

/** A row's menu as a screen writes it: the names of usual entries, and entries of its own. */
export function rowMenu<Row>(
  entries: readonly (ObjectEntry | RowAction<Row>)[],
  list: ActedOnList<Row>,
): RowAction<Row>[] {
  const usual = objectEntries(list.options.controller ?? '', list);
  return entries.map((entry) =>
    typeof entry === 'string' ? { ...usual[entry], separated: entry === 'copy' || entry === 'delete' } : entry,
  );
}

export function selectionBar<Row>(
  entries: readonly (SelectionEntry | Action)[],
  list: ActedOnList<Row>,
): readonly Action[] {
  const usual = selectionEntries(list.options.controller ?? '', list);
  return entries.map((entry) => (typeof entry === 'string' ? usual[entry] : entry));
}
