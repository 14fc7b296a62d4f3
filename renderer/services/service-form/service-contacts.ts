import type { ContactSet, ContactSource, Template } from '../../monitoring/object-form';
import { marker } from '../../shared/translation/marker';
import type { ContactFlags } from '../services.records';

interface Sources {
  servicetemplateId: number;
  hostId: number;
  hosttemplateId: number;
}

/** The places where a service's contacts are looked for, up to the one that has them. */
export function contactSources(flags: ContactFlags, { servicetemplateId, hostId, hosttemplateId }: Sources) {
  const source = (label: string, controller: string, objectId: number, isSource: boolean): ContactSource => ({
    label,
    isSource,
    objectId,
    route: `/${controller}/edit`,
    permission: `${controller}.edit`,
  });
  const fromTemplate = flags.areContactsInheritedFromServicetemplate;
  const fromHosttemplate = flags.areContactsInheritedFromHosttemplate;
  return [
    source(marker('service template'), 'servicetemplates', servicetemplateId, fromTemplate),
    ...(fromTemplate ? [] : [source(marker('host'), 'hosts', hostId, flags.areContactsInheritedFromHost)]),
    ...(fromHosttemplate ? [source(marker('host template'), 'hosttemplates', hosttemplateId, true)] : []),
  ];
}

/** The contacts that a stored service follows: those of the nearest place that the server names. */
export function inheritedContacts(
  flags: ContactFlags,
  template: Template,
  host: ContactSet,
  hosttemplate: ContactSet,
): ContactSet {
  if (flags.areContactsInheritedFromServicetemplate) {
    const { contacts, contactgroups } = template as Partial<ContactSet>;
    return { contacts: contacts ?? { _ids: [] }, contactgroups: contactgroups ?? { _ids: [] } };
  }
  return flags.areContactsInheritedFromHost ? host : hosttemplate;
}
