import type { ActedOnList, RowAction } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';
import type { UsingAutoreport } from './autoreports.records';
import { actionSigns } from '../../shared/actions/action-signs';

const page = (action: string) => (report: UsingAutoreport) => `/autoreport_module/autoreports/${action}/${report.id}`;

/** The menu of a report. The row's button leads to its settings, and "Edit" to the given step. */
export const reportActions = <Row extends UsingAutoreport>(
  list: () => ActedOnList<Row>,
  editStep: 'editStepOne' | 'editStepTwo',
): RowAction<Row>[] => [
  {
    label: marker('Edit'),
    icon: actionSigns.edit,
    permission: 'autoreportmodule.autoreports.edit',
    allow: ({ allowEdit }) => allowEdit,
    route: page(editStep),
    buttonRoute: page('editStepOne'),
  },
  {
    label: marker('Generate report'),
    icon: 'fa-solid fa-file-invoice',
    permission: 'autoreportmodule.autoreports.generate',
    route: page('generate'),
  },
  {
    label: marker('Delete'),
    icon: actionSigns.delete,
    permission: 'autoreportmodule.autoreports.delete',
    danger: true,
    separated: true,
    allow: ({ allowEdit }) => allowEdit,
    run: (report) => list().chosen.toggleDeleteAllModal(report),
  },
];
