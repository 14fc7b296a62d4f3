import { contactSources, inheritedContacts } from './service-contacts';

const set = (id: number) => ({ contacts: { _ids: [id] }, contactgroups: { _ids: [] } });
const ids = { servicetemplateId: 1, hostId: 2, hosttemplateId: 3 };

it.each([
  [true, false, false, ['*service template'], 1],
  [false, true, false, ['service template', '*host'], 2],
  [false, false, true, ['service template', 'host', '*host template'], 3],
])('contacts of template %s, host %s or host template %s: %j', (ofTemplate, ofHost, ofHosttemplate, shown, id) => {
  const flags = {
    areContactsInheritedFromServicetemplate: ofTemplate,
    areContactsInheritedFromHost: ofHost,
    areContactsInheritedFromHosttemplate: ofHosttemplate,
  };
  const labels = contactSources(flags, ids).map(({ label, isSource }) => (isSource ? `*${label}` : label));
  expect(labels).toEqual(shown);
  expect(inheritedContacts(flags, set(1), set(2), set(3))).toEqual(set(id));
});
