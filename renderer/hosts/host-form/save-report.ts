import type { SaveReport } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import type { Translate } from '../../shared/translation/translator.service';
import { HostSubmitType } from '../hosts.records';

/** The server's answer to a saved host. */
export interface SavedHost {
  id: number;
  services?: { _ids: number[] };
  servicetemplategroups_removed_count?: number;
  services_disabled_count?: number;
}

export type HostFormMode = 'add' | 'edit';

const created = marker('+ {0} Services created successfully');
const removed = marker('. {0} service template groups has been removed due to insufficient permissions');
const disabled = marker(' + {0} Services has been disabled');

/** What the toast says after a save. Counts come only with the matching service template groups. */
export function saveReport(
  mode: HostFormMode,
  saved: SavedHost,
  submitType: HostSubmitType,
  translate: Translate,
): SaveReport {
  const base = `${translate(mode === 'add' ? 'created successfully' : 'updated successfully')} `;
  if (submitType !== HostSubmitType.AssignMatchingServicetemplateGroups) return { message: base };
  const counted = (text: string, count: number): string => translate(text, { '0': count });
  const ids = saved.services?._ids;
  const removedGroups = mode === 'add' && !ids ? 0 : (saved.servicetemplategroups_removed_count ?? 0);
  const disabledServices = mode === 'edit' ? (saved.services_disabled_count ?? 0) : 0;
  return {
    message:
      base +
      (ids ? counted(created, ids.length) : '') +
      (removedGroups > 0 ? counted(removed, removedGroups) : '') +
      (disabledServices > 0 ? counted(disabled, disabledServices) : ''),
    isWarning: removedGroups > 0,
  };
}

interface NextPage {
  route: (string | number)[];
  queryParams?: { hostId: number };
}

/** Where a saved host leads; nothing is the way back. */
export function pageAfterSave(submitType: HostSubmitType, hostId: number): NextPage | undefined {
  switch (submitType) {
    case HostSubmitType.ServiceAdd:
      return { route: ['/services/add'], queryParams: { hostId } };
    case HostSubmitType.AgentDiscovery:
      return { route: ['/agentconnector/wizard'], queryParams: { hostId } };
    case HostSubmitType.CheckmkDiscovery:
      return { route: ['/checkmk_module/scans/index', hostId] };
    default:
      return undefined;
  }
}
