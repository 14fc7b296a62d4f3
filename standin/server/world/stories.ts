import type { CheckName } from './checks';

/** What people write when they take over a problem of a host. */
const hostComments = [
  'Power supply is broken, the spare part arrives tomorrow morning.',
  'The site manager restarts it, we have him on the phone.',
  'Provider has a cable fault in the street, ticket OPS-4711.',
  'Moves to the new rack this week, please leave it alone.',
];

const serviceComments: Partial<Record<CheckName, readonly string[]>> = {
  disk: ['Old order exports are being deleted, that frees 200 GB.', 'More space is ordered, ticket OPS-4688.'],
  diskFree: ['Old order exports are being deleted, that frees 200 GB.', 'More space is ordered, ticket OPS-4688.'],
  load: ['Month-end closing, ends around 6 p.m.', 'The price import runs longer than usual.'],
  memory: ['Known leak of the label printing service, restarted each night until version 8.2.'],
  http: ['The shop team rolls back the release of this morning.', 'One of four nodes is out of the load balancer.'],
  certificate: ['New certificate is ordered, it will be installed on Thursday.'],
  backup: ['Tape was full, the backup runs again tonight.', 'Moved behind the inventory, it will catch up.'],
  temperature: ['Air conditioning is being repaired, the doors stay open.'],
  traffic: ['Copy of the archive to Dublin, ends tonight.'],
};

const otherComments = ['Waiting for the next maintenance window.', 'We are on it, more in the shift notes.'];

export const commentsOn = (check: CheckName | undefined): readonly string[] =>
  check === undefined ? hostComments : (serviceComments[check] ?? otherComments);

/** Why things are down on purpose. */
export const plans = [
  'Kernel update',
  'Cabling work in the rack',
  'Monthly patch day',
  'Firmware update of the switches',
  'Test of the emergency power',
];

/** Work that goes on just now, or soon: hosts by their names, hours from now, and who does it. */
export const works: readonly { hosts: RegExp; from: number; to: number; author: number; comment: string }[] = [
  { hosts: /^dub-app-0[34]$/, from: -1, to: 2, author: 1, comment: 'Release 24.12 of the order service' },
  { hosts: /^fra-nas-02$/, from: -3, to: 5, author: 3, comment: 'Controller firmware 9.14, one shelf after the other' },
  { hosts: /^rtm-sw-0[56]$/, from: -1, to: 1, author: 4, comment: 'New cabling for the sorting line' },
  { hosts: /^fra-ups-/, from: 20, to: 23, author: 0, comment: 'Yearly test of the emergency power' },
  { hosts: /^lys-/, from: 44, to: 50, author: 2, comment: 'The Lyon office moves to the second floor' },
];
