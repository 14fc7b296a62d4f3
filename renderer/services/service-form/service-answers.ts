import type { Option } from '../../shared/records';
import type { ContactSet, Template } from '../../monitoring/object-form';
import type { ContactFlags } from './service-contacts';
import type { ServiceRecord } from './service-record';

/** What the edit form starts with. */
export interface ServiceEditAnswer extends ContactFlags {
  service: { Service: ServiceRecord };
  host: { Host: { id: number; name?: string; hostname?: string; hosttemplate_id?: number } };
  servicetemplate: { Servicetemplate: Template };
  hostContactsAndContactgroups: ContactSet;
  hosttemplateContactsAndContactgroups: ContactSet;
  serviceType: { title: string; icon: string; class: string; color: string };
  isSlaHost: boolean;
}

/** A template as it would serve on one host. */
export interface ServicetemplateAnswer extends ContactFlags {
  servicetemplate: { Servicetemplate: Template };
  contactsAndContactgroups: ContactSet;
}

/** What the services of one host can choose from, beside the option lists. */
export interface ServiceElements {
  existingServices: Readonly<Record<string, string>> | readonly string[];
  isSlaHost: boolean;
}

export interface ServiceCommands {
  commands: Option[];
  eventhandlerCommands: Option[];
}
