import type { ServiceEditAnswer } from '../services.records';
import { storedOrigin } from './service-contacts';

const set = (id: number) => ({ contacts: { _ids: [id] }, contactgroups: { _ids: [] } });

it.each([
  [true, false, false, ['*service template'], 1],
  [false, true, false, ['service template', '*host'], 2],
  [false, false, true, ['service template', 'host', '*host template'], 3],
  [false, false, false, ['service template', 'host'], 0],
])('contacts of template %s, host %s or host template %s: %j', (ofTemplate, ofHost, ofHosttemplate, shown, id) => {
  const { inherited, inheritsContacts } = storedOrigin({
    service: { Service: { servicetemplate_id: 1, host_id: 2 } },
    host: { Host: { hosttemplate_id: 3 } },
    servicetemplate: { Servicetemplate: set(1) },
    hostContactsAndContactgroups: set(2),
    hosttemplateContactsAndContactgroups: set(3),
    areContactsInheritedFromServicetemplate: ofTemplate,
    areContactsInheritedFromHost: ofHost,
    areContactsInheritedFromHosttemplate: ofHosttemplate,
  } as unknown as ServiceEditAnswer);
  expect(inherited.sources.map(({ label, isSource }) => (isSource ? `*${label}` : label))).toEqual(shown);
  expect(inherited.sources.find(({ isSource }) => isSource)?.objectId ?? 0).toBe(id);
  expect([inherited.contacts, inheritsContacts]).toEqual([set(id || 3), id > 0]);
});
