import {
  contactsOf,
  type ContactSet,
  type ContactSource,
  type Origin,
  type StoredOrigin,
} from '../../monitoring/object-form';
import { marker } from '../../shared/translation/marker';
import type { ContactFlags, ServiceEditAnswer, ServicetemplateAnswer } from '../services.records';

interface Sources {
  servicetemplateId: number;
  hostId: number;
  hosttemplateId: number;
}

/** The places where a service's contacts are looked for, up to the one that has them. */
function contactSources(flags: ContactFlags, { servicetemplateId, hostId, hosttemplateId }: Sources) {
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

/** A template as it would serve on one host. */
export const originOf = (answer: ServicetemplateAnswer, places: Sources): Origin => ({
  template: answer.servicetemplate.Servicetemplate,
  inherited: { sources: contactSources(answer, places), contacts: answer.contactsAndContactgroups },
});

/** The contacts that a stored service follows: those of the nearest place that the server names. */
function inheritedContacts(answer: ServiceEditAnswer): Partial<ContactSet> {
  if (answer.areContactsInheritedFromServicetemplate) return contactsOf(answer.servicetemplate.Servicetemplate);
  const { hostContactsAndContactgroups: host, hosttemplateContactsAndContactgroups: hosttemplate } = answer;
  return answer.areContactsInheritedFromHost ? host : hosttemplate;
}

export function storedOrigin(answer: ServiceEditAnswer): StoredOrigin {
  const { servicetemplate_id: servicetemplateId, host_id: hostId } = answer.service.Service;
  const hosttemplateId = answer.host.Host.hosttemplate_id ?? 0;
  const sources = contactSources(answer, { servicetemplateId, hostId, hosttemplateId });
  return {
    template: answer.servicetemplate.Servicetemplate,
    templateId: servicetemplateId,
    inherited: { sources, contacts: inheritedContacts(answer) },
    inheritsContacts:
      answer.areContactsInheritedFromServicetemplate ||
      answer.areContactsInheritedFromHost ||
      answer.areContactsInheritedFromHosttemplate,
  };
}
