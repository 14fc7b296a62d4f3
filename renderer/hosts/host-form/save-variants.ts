import type { SaveVariant } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import { HostSubmitType } from '../hosts.records';
import type { HostFormMode } from './save-report';

const variant = (
  submitType: HostSubmitType,
  label: string,
  permission: string,
  module?: string,
): SaveVariant<HostSubmitType> => ({ variant: submitType, label, permission, module });

const { ServiceAdd, AgentDiscovery, CheckmkDiscovery, AssignMatchingServicetemplateGroups } = HostSubmitType;

/** What can follow a save in place of the way back. */
export const saveVariants: Readonly<Record<HostFormMode, readonly SaveVariant<HostSubmitType>[]>> = {
  add: [
    variant(ServiceAdd, marker('Save host and create service'), 'services.add'),
    variant(AgentDiscovery, marker('Save host and run agent discovery'), 'agentconnector.wizard'),
    variant(
      AssignMatchingServicetemplateGroups,
      marker('Save host and assign matching service template groups'),
      'services.add',
    ),
    variant(
      CheckmkDiscovery,
      marker('Save host and run Checkmk discovery'),
      'CheckmkModule.scans.index',
      'CheckmkModule',
    ),
  ],
  edit: [
    variant(ServiceAdd, marker('Update host and create service'), 'services.add'),
    variant(AgentDiscovery, marker('Update host and run agent discovery'), 'agentconnector.wizard'),
    variant(
      AssignMatchingServicetemplateGroups,
      marker('Update host and assign matching service template groups'),
      'services.add',
    ),
    variant(
      CheckmkDiscovery,
      marker('Update host and run Checkmk discovery'),
      'CheckmkModule.scans.index',
      'CheckmkModule',
    ),
  ],
};
