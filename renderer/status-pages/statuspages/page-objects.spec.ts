import { expect, it } from 'vitest';
import { asIdentifier, ObjectOptions, sentRecord, withSettings } from './page-objects';
import type { StatuspageRecord } from './statuspages.records';

const none = { _ids: [] };
const page: StatuspageRecord = {
  container_id: 2,
  name: 'Shop',
  description: '',
  public: true,
  public_title: '',
  public_refresh: 60,
  public_identifier: 'shop',
  show_downtimes: false,
  show_downtime_comments: false,
  show_acknowledgements: false,
  show_acknowledgement_comments: false,
  selected_hostgroups: none,
  selected_servicegroups: none,
  selected_services: none,
  selected_hosts: none,
  hostgroups: [],
  servicegroups: [],
  services: [],
  hosts: [],
};
const options = (...hosts: [number, string][]): ObjectOptions => ({
  hostgroups: [],
  servicegroups: [],
  services: [],
  hosts: hosts.map(([key, value]) => ({ key, value })),
});

it('sends what the page says about each chosen object, also about one whose name has not arrived', () => {
  let hosts = withSettings([], 7, { display_alias: 'Orders' });
  hosts = withSettings(hosts, 7, { group_tags: 'web,db' });
  hosts = withSettings(hosts, 9, { display_alias: 'Not chosen any more' });
  const sent = sentRecord({ ...page, selected_hosts: { _ids: [7, 3, 5] }, hosts }, options([5, 'e'], [3, 'c']));
  expect(sent.selected_hosts._ids).toEqual([5, 3, 7]);
  const asTexts = sentRecord({ ...page, selected_hosts: { _ids: ['7'] as never }, hosts }, options());
  expect(asTexts.hosts[0]?._joinData.display_alias).toBe('Orders');
  const plain = { display_alias: '', group_tags: null };
  expect(sent.hosts).toEqual([
    { key: 5, id: 5, value: 'e', _joinData: plain },
    { key: 3, id: 3, value: 'c', _joinData: plain },
    { key: 7, id: 7, value: '', _joinData: { display_alias: 'Orders', group_tags: 'web,db' } },
  ]);
});

it.each([
  [true, 'shop', 'shop'],
  [true, '', null],
  [false, 'shop', null],
])('sends an identifier only with a public page: %s, "%s"', (isPublic, public_identifier, expected) => {
  expect(sentRecord({ ...page, public: isPublic, public_identifier }, options()).public_identifier).toBe(expected);
});

it('lets only what an address may hold into an identifier', () => {
  expect(asIdentifier('Data_center 1!-ä')).toBe('Datacenter1-');
});
