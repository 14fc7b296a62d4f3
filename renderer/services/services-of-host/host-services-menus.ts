import type { Action, RowAction } from '../../shared/lists';
import {
  acknowledgeSelected,
  addToGroup,
  copySelected,
  deleteSelected,
  disableSelected,
  otherCommands,
  rowEntries,
  StatusActions,
} from '../../monitoring/status-lists';
import { actionSigns } from '../../shared/actions/action-signs';
import { marker } from '../../shared/translation/marker';
import type { ServiceRow } from '../services.records';
import type { ServicesTab } from './services-of-host';

interface ToolBar {
  massActions: Action[];
  moreActions: Action[];
}

/** What a tab has in its place of "Disable services": what is disabled can only be enabled. */
const switchSelected = (tab: ServicesTab, actions: StatusActions<ServiceRow>): Action =>
  tab === 'disabled'
    ? {
        label: marker('Enable services'),
        icon: actionSigns.enable,
        permission: 'services.enable',
        run: () => actions.list.chosen.toggleEnableModal(),
      }
    : disableSelected(actions);

const moreActions = (tab: ServicesTab, actions: StatusActions<ServiceRow>): Action[] =>
  tab === 'active' ? [addToGroup(actions), acknowledgeSelected(actions), ...otherCommands(actions)] : [];

/** Below the services on their host's page. */
export const embeddedToolBar = (tab: ServicesTab, actions: StatusActions<ServiceRow>): ToolBar => ({
  massActions: [switchSelected(tab, actions), deleteSelected(actions)],
  moreActions: moreActions(tab, actions),
});

/** On the page of a host's services every user sees every button; the server refuses what isn't allowed. */
export const pageToolBar = (tab: ServicesTab, actions: StatusActions<ServiceRow>): ToolBar => ({
  massActions: [copySelected(actions), switchSelected(tab, actions), deleteSelected(actions)].map((action) => ({
    ...action,
    permission: '',
  })),
  moreActions: moreActions(tab, actions),
});

/** The menu of a row on the page of a host's services. */
export function serviceRowMenu(tab: ServicesTab, actions: StatusActions<ServiceRow>): RowAction<ServiceRow>[] {
  const { edit, changelog, copy, usedBy, disable, delete: remove } = rowEntries(actions);
  const enable: RowAction<ServiceRow> = {
    label: marker('Enable'),
    icon: actionSigns.enable,
    permission: 'services.deactivate',
    run: (row) => actions.list.chosen.toggleEnableModal(row),
  };
  return [
    edit,
    { ...(tab === 'disabled' ? enable : disable), allow: ({ Service }) => Service.allow_edit },
    changelog,
    { ...copy, separated: true },
    ...(tab === 'active' ? [disable, usedBy] : []),
    { ...remove, separated: true },
  ];
}
