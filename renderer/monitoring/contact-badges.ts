export interface ContactBadge {
  text?: string;
  icon?: string;
  title?: string;
  className: string;
}

type Switches = Readonly<Record<string, unknown>>;

const states = {
  host: [
    { member: 'recovery', text: 'R', title: 'Recovery', className: 'bg-up' },
    { member: 'down', text: 'D', title: 'Down', className: 'bg-down' },
    { member: 'unreachable', text: 'U', title: 'Unreachable', className: 'bg-unreachable' },
  ],
  service: [
    { member: 'recovery', text: 'R', title: 'Recovery', className: 'bg-ok' },
    { member: 'warning', text: 'W', title: 'Warning', className: 'bg-warning' },
    { member: 'critical', text: 'C', title: 'Critical', className: 'bg-critical' },
    { member: 'unknown', text: 'U', title: 'Unknown', className: 'bg-unknown' },
  ],
} as const;

const events = [
  { member: 'flapping', icon: 'fa-solid fa-circle-half-stroke', title: 'Flapping', className: 'bg-primary' },
  { member: 'downtime', icon: 'fa-solid fa-power-off', title: 'Downtime', className: 'bg-primary' },
];

/** What a contact is told of, whether its notifications are switched on or not. */
export function contactBadges(contact: Switches | undefined, kind: 'host' | 'service'): ContactBadge[] {
  const enabled = Boolean(contact?.[`${kind}_notifications_enabled`]);
  return [
    enabled ? { text: 'Enabled', className: 'bg-success' } : { text: 'Disabled', className: 'bg-danger' },
    ...[...states[kind], ...events].filter(({ member }) => contact?.[`notify_${kind}_${member}`]),
  ];
}
