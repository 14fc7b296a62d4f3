import { computed, inject } from '@angular/core';
import { rightTo, RowAction } from '../../shared/lists';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';
import { actionSigns } from '../../shared/actions/action-signs';

/** The change log of one object of the import module, as an entry of its row's menu. */
export const importChangelog = (type: string): RowAction<{ id: number }> => ({
  label: marker('Changelog'),
  icon: actionSigns.changelog,
  permission: 'ImportModule.importchangelogs.index',
  route: ({ id }) => `/import_module/import_changelogs/entity/${type}/${id}`,
});

/** The form that the name in a row leads to; nothing where the user may not change the object. */
export function editAddresses(controller: string): (row: { id: number; allowEdit: boolean }) => string {
  const permissions = inject(PermissionsService);
  const mayEdit = computed(() => permissions.may(rightTo(controller, 'edit')));
  return ({ id, allowEdit }) => (allowEdit && mayEdit() ? `/${controller}/edit/${id}` : '');
}
