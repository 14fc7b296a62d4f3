import type { ListParameters } from '../../shared/lists';
import { valuesOf } from '../../shared/records';
import type { QueryParameters } from '../../shared/requests';
import type { ItopData } from '../external-systems/external-systems.service';
import type { ImportPreview, Outcome } from '../shared';
import { marker } from '../../shared/translation/marker';

export const ImportedHostgroupListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'ImportedHostgroups.name',
  page: 1,
  direction: 'asc',
  'filter[ImportedHostgroups.id][]': [],
  'filter[ImportedHostgroups.name]': '',
  'filter[ImportedHostgroups.description]': '',
  'filter[ImportedHostgroups.imported]': false,
  'filter[ImportedHostgroups.not_imported]': false,
  'filter[imported]': '',
});

/** Both boxes or none let all groups through; the server takes the one that is ticked as a text. */
export function sentParameters<Parameters extends QueryParameters>(parameters: Parameters): Parameters {
  const isIn = parameters['filter[ImportedHostgroups.imported]'] === true;
  const isNew = parameters['filter[ImportedHostgroups.not_imported]'] === true;
  return { ...parameters, 'filter[imported]': isIn === isNew ? '' : String(isIn) };
}

/** What the modal shows of an iTop system's applications. */
export function itopPreview(data: ItopData): Outcome<ImportPreview> {
  if (!data.success) return data;
  return {
    success: true,
    data: {
      columns: [
        { key: 'identifier', heading: marker('UID'), width: 10 },
        { key: 'name', heading: marker('Name'), width: 14 },
        { key: 'description', heading: marker('Description'), width: 15 },
        { key: 'cis', heading: marker('# CIs'), width: 5, align: 'end' },
      ],
      rows: valuesOf(data.data).map((application) => ({ ...application })),
      hints: [
        marker('This preview shows maximal 10 first valid records from iTop system.'),
        marker('Furthermore are all objects displayed and no filter rules get applied.'),
      ],
    },
  };
}
