import type { MassActionError, RunItem } from './mass-action';

const routes: Record<string, string> = {
  EventcorrelationsHostUsedBy: '/eventcorrelation_module/eventcorrelations/hostUsedBy/',
  EventcorrelationsServiceUsedBy: '/eventcorrelation_module/eventcorrelations/serviceUsedBy/',
  AutoreportsHostUsedBy: '/autoreport_module/autoreports/hostUsedBy/',
  AutoreportsServiceUsedBy: '/autoreport_module/autoreports/serviceUsedBy/',
  ContactsUsedBy: '/contacts/usedBy/',
  ContactgroupsUsedBy: '/contactgroups/usedBy/',
  CommandsUsedBy: '/commands/usedBy/',
  HosttemplatesUsedBy: '/hosttemplates/usedBy/',
  ServicetemplatesUsedBy: '/servicetemplates/usedBy/',
  TimeperiodsUsedBy: '/timeperiods/usedBy/',
  ContainersShowDetails: '/containers/showDetails/',
  ImportersEdit: '/import_module/importers/edit/',
  ResourcegroupsUsedBy: '/scm_module/resourcegroups/usedBy/',
};

export interface UsedByLink {
  message: string;
  route: string;
}

/** Where a refused item is still used, in the order of the answer's keys. */
export function usedByLinks(item: RunItem, error: MassActionError): UsedByLink[] {
  return Object.entries(error.usedBy ?? {})
    .sort(([first], [second]) => (first < second ? -1 : 1))
    .flatMap(([, { module, state, message, id }]) => {
      if (!module || !state || !message) return [];
      const route = Object.hasOwn(routes, state) ? routes[state] : undefined;
      return [{ message, route: route ? route + (Number(id) || item.id) : '/error/404' }];
    });
}
