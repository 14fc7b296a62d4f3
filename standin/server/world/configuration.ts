import { checks, type Check, type CheckName } from './checks';
import { uuidFrom } from './random';
import type {
  CheckSettings,
  Command,
  Contact,
  Container,
  Group,
  Satellite,
  Template,
  Timeperiod,
  User,
} from './records';

export const containerTypes = {
  global: 1,
  tenant: 2,
  location: 3,
  deviceGroup: 4,
  node: 5,
  contactgroup: 6,
  hostgroup: 7,
  servicegroup: 8,
  servicetemplategroup: 9,
  resourcegroup: 10,
} as const;

/** Hands out containers, whose ids all kinds of groups share. */
export class ContainerTree {
  readonly all: Container[] = [{ id: 1, name: 'root', parent_id: null, containertype_id: containerTypes.global }];

  add(name: string, parent: number, type: number): Container {
    const container = { id: this.all.length + 1, name, parent_id: parent, containertype_id: type };
    this.all.push(container);
    return container;
  }
}

export function makeGroup(tree: ContainerTree, name: string, parent: number, type: number, more: object = {}): Group {
  const container = tree.add(name, parent, type);
  return {
    id: container.id,
    uuid: uuidFrom('group', name),
    description: '',
    container_id: container.id,
    container,
    ...more,
  };
}

const argument = (id: number, place: number, label: string): { id: number; name: string; human_name: string } => ({
  id,
  name: `$ARG${place}$`,
  human_name: label,
});

const commandLines: [name: string, type: number, line: string, ...labels: string[]][] = [
  [
    'check-icmp',
    1,
    '$USER1$/check_icmp -H $HOSTADDRESS$ -w $ARG1$ -c $ARG2$ -p 5',
    'Warning (ms,%)',
    'Critical (ms,%)',
  ],
  [
    'check-by-agent',
    1,
    '$USER1$/check_agent -H $HOSTADDRESS$ -q $ARG1$ -w $ARG2$ -c $ARG3$',
    'Query',
    'Warning',
    'Critical',
  ],
  ['check-ssh', 1, '$USER1$/check_ssh -p $ARG1$ $HOSTADDRESS$', 'Port'],
  [
    'check-http',
    1,
    '$USER1$/check_http -I $HOSTADDRESS$ -S -u $ARG1$ -w $ARG2$ -c $ARG3$',
    'Path',
    'Warning (s)',
    'Critical (s)',
  ],
  ['check-database', 1, '$USER1$/check_database -H $HOSTADDRESS$ -d $_HOSTDATABASE$ -m $ARG1$', 'Mode'],
  [
    'check-interface',
    1,
    '$USER1$/check_snmp_interface -H $HOSTADDRESS$ -C $_HOSTSNMP_COMMUNITY$ -i $ARG1$',
    'Interface',
  ],
  [
    'check-sensor',
    1,
    '$USER1$/check_snmp_sensor -H $HOSTADDRESS$ -s $ARG1$ -w $ARG2$ -c $ARG3$',
    'Sensor',
    'Warning',
    'Critical',
  ],
  ['check-printer', 1, '$USER1$/check_printer -H $HOSTADDRESS$'],
  ['check-hypervisor', 1, '$USER1$/check_hypervisor -H $HOSTADDRESS$'],
  ['check-storage', 1, '$USER1$/check_storage -H $HOSTADDRESS$'],
  ['check-passive', 1, '$USER1$/check_dummy 3 "No result received"'],
  ['check-host-alive', 2, '$USER1$/check_icmp -H $HOSTADDRESS$ -w 3000.0,80% -c 5000.0,100% -p 1'],
  ['host-notify-by-mail', 3, '/usr/bin/notify-mail --type host --contact "$CONTACTEMAIL$"'],
  ['service-notify-by-mail', 3, '/usr/bin/notify-mail --type service --contact "$CONTACTEMAIL$"'],
  ['host-notify-by-browser', 3, '/usr/bin/notify-browser --type host --contact "$CONTACTNAME$"'],
  ['service-notify-by-browser', 3, '/usr/bin/notify-browser --type service --contact "$CONTACTNAME$"'],
  ['restart-service', 4, '$USER1$/restart_service -H $HOSTADDRESS$ -s $ARG1$ --state $SERVICESTATE$', 'Service name'],
];

export function makeCommands(): Command[] {
  return commandLines.map(([name, type, line, ...labels], index) => ({
    id: index + 1,
    name,
    command_line: line,
    command_type: type,
    uuid: uuidFrom('command', name),
    description: '',
    commandarguments: labels.map((label, place) => argument((index + 1) * 10 + place, place + 1, label)),
  }));
}

export function makeTimeperiods(): Timeperiod[] {
  const make = (id: number, name: string, days: number[], ranges: [string, string][]): Timeperiod => ({
    id,
    name,
    description: '',
    container_id: 1,
    uuid: uuidFrom('timeperiod', name),
    calendar_id: 0,
    timeperiod_timeranges: days.flatMap((day) =>
      ranges.map(([start, end], place) => ({ id: id * 100 + day * 10 + place, day, start, end })),
    ),
  });
  const week = [1, 2, 3, 4, 5, 6, 7];
  return [
    make(1, '24x7', week, [['00:00', '24:00']]),
    make(2, 'Working hours', week.slice(0, 5), [
      ['08:00', '12:00'],
      ['13:00', '17:00'],
    ]),
    make(3, 'Warehouse shifts', week.slice(0, 6), [['05:00', '23:00']]),
    make(4, 'Nights and weekends', week, [
      ['00:00', '07:00'],
      ['19:00', '24:00'],
    ]),
    make(5, 'Never', [], []),
  ];
}

const person = (id: number, firstname: string, lastname: string, position: string, more: Partial<User> = {}): User => ({
  id,
  firstname,
  lastname,
  email: `${firstname}.${lastname}@nordwind.example`.toLowerCase().normalize('NFD').replace(/\p{M}/gu, ''),
  company: 'Nordwind Logistics',
  position,
  phone: `+49 69 5550 ${100 + id}`,
  timezone: 'Europe/Berlin',
  i18n: 'en_US',
  dateformat: '%H:%M:%S - %d.%m.%Y',
  image: '',
  usergroup_id: 2,
  showstatsinmenu: 1,
  is_active: 1,
  containers: { _ids: [2] },
  ...more,
});

/** The first two sign in: an administrator, and an operator who may act in the sites that he looks after. */
export function makeUsers(operatorContainers: number[]): User[] {
  return [
    person(1, 'Ada', 'Lindqvist', 'Head of operations', {
      usergroup_id: 1,
      image: 'ada.svg',
      containers: { _ids: [1] },
    }),
    person(2, 'Jonas', 'Petersen', 'Operator', { containers: { _ids: operatorContainers } }),
    person(3, 'Mireille', 'Dubois', 'Network engineer', { i18n: 'fr_FR', timezone: 'Europe/Paris' }),
    person(4, 'Oksana', 'Kovalenko', 'Database engineer', { i18n: 'uk_UA', timezone: 'Europe/Kyiv' }),
    person(5, 'Piotr', 'Zieliński', 'Warehouse systems', { i18n: 'pl_PL', timezone: 'Europe/Warsaw' }),
    person(6, 'Inés', 'Ferrer', 'Night shift', { i18n: 'es_ES', timezone: 'Europe/Madrid', is_active: 0 }),
  ];
}

export function makeContacts(users: User[]): Contact[] {
  return users.map((user) => ({
    id: user.id,
    name: `${user.firstname} ${user.lastname}`,
    uuid: uuidFrom('contact', user.email),
    description: user.position,
    email: user.email,
    phone: user.phone,
    user_id: user.id,
    containers: user.containers,
    host_timeperiod_id: 1,
    service_timeperiod_id: 1,
    host_notifications_enabled: 1,
    service_notifications_enabled: 1,
    host_push_notifications_enabled: user.id === 1 ? 1 : 0,
    service_push_notifications_enabled: user.id === 1 ? 1 : 0,
    notify_host_recovery: 1,
    notify_host_down: 1,
    notify_host_unreachable: 1,
    notify_host_flapping: 0,
    notify_host_downtime: 0,
    notify_service_recovery: 1,
    notify_service_warning: user.id === 6 ? 0 : 1,
    notify_service_critical: 1,
    notify_service_unknown: 1,
    notify_service_flapping: 0,
    notify_service_downtime: 0,
    host_commands: { _ids: [13] },
    service_commands: { _ids: [14] },
    customvariables: [],
  }));
}

export const makeSatellites = (container: number): Satellite[] => [
  {
    id: 1,
    name: 'Tallinn satellite',
    description: 'Plant network',
    address: '10.40.0.5',
    container_id: container,
    timezone: 'Europe/Tallinn',
    sync_method: 'https_pull',
  },
  {
    id: 2,
    name: 'Riga satellite',
    description: '',
    address: '10.41.0.5',
    container_id: container,
    timezone: 'Europe/Riga',
    sync_method: 'ssh',
  },
  {
    id: 3,
    name: 'Vilnius satellite',
    description: 'Arrives with the new warehouse',
    address: '10.42.0.5',
    container_id: container,
    timezone: 'Europe/Vilnius',
    sync_method: 'https_push',
  },
];

const baseSettings = (more: Partial<CheckSettings>): CheckSettings => ({
  description: '',
  command_id: 0,
  eventhandler_command_id: 0,
  check_interval: 300,
  retry_interval: 60,
  max_check_attempts: 3,
  first_notification_delay: 0,
  notification_interval: 7200,
  notify_on_recovery: 1,
  notify_on_flapping: 0,
  notify_on_downtime: 0,
  flap_detection_enabled: 1,
  low_flap_threshold: 0,
  high_flap_threshold: 0,
  process_performance_data: 1,
  freshness_checks_enabled: 0,
  freshness_threshold: 3600,
  passive_checks_enabled: 1,
  event_handler_enabled: 0,
  active_checks_enabled: 1,
  retain_status_information: 0,
  retain_nonstatus_information: 0,
  notifications_enabled: 1,
  notes: '',
  priority: 3,
  check_period_id: 1,
  notify_period_id: 1,
  tags: '',
  contacts: { _ids: [1] },
  contactgroups: { _ids: [] },
  customvariables: [],
  ...more,
});

/** Who is told of problems: the first team, unless another one knows more of that kind. */
export interface Teams {
  operations: number;
  network: number;
  databases: number;
}

export function makeHosttemplates(teams: Teams): Template[] {
  const secret = { name: 'SNMP_COMMUNITY', value: 'nordwind-read', password: 1 as const, objecttype_id: 512 };
  const names = [
    'Network device',
    'Linux server',
    'Windows server',
    'Hypervisor',
    'Storage system',
    'Sensor',
    'Printer',
  ];
  return names.map((name, index) => ({
    id: index + 1,
    uuid: uuidFrom('hosttemplate', name),
    name,
    template_name: name,
    container_id: 1,
    hosttemplatetype_id: 1,
    settings: baseSettings({
      description: `${name} with the usual checks`,
      command_id: 12,
      check_interval: 60,
      notify_on_down: 1,
      notify_on_unreachable: 1,
      flap_detection_on_up: 1,
      flap_detection_on_down: 1,
      flap_detection_on_unreachable: 1,
      host_url: '',
      sla_id: null,
      prometheus_exporters: { _ids: [] },
      hostgroups: { _ids: [] },
      contactgroups: { _ids: [index === 0 ? teams.network : teams.operations] },
      customvariables:
        index === 0 || index === 5 ? [secret, { ...secret, name: 'SNMP_VERSION', value: '2c', password: 0 }] : [],
    }),
  }));
}

/** What a template gives a command for the argument with this label. */
function argumentFor(label: string, key: CheckName, { metrics }: Check): string {
  const [metric] = metrics;
  if (label.startsWith('Warning')) return String(metric?.bounds[0] ?? '');
  if (label.startsWith('Critical')) return String(metric?.bounds[1] ?? metric?.bounds[0] ?? '');
  return { Port: '22', Path: '/', Interface: 'uplink' }[label] ?? key;
}

const databaseChecks: readonly CheckName[] = ['database', 'replication', 'backup'];

export function makeServicetemplates(commands: Command[], teams: Teams): Template[] {
  return (Object.keys(checks) as CheckName[]).map((key, index) => {
    const check: Check = checks[key];
    const command = commands.find((candidate) => candidate.name === check.command);
    return {
      id: index + 1,
      uuid: uuidFrom('servicetemplate', key),
      name: check.name,
      template_name: check.name,
      container_id: 1,
      servicetemplatetype_id: 1,
      check: key,
      settings: baseSettings({
        command_id: command?.id ?? 0,
        check_interval: check.interval ?? 120,
        active_checks_enabled: check.passive ? 0 : 1,
        freshness_checks_enabled: check.passive ? 1 : 0,
        tags: check.tags ?? '',
        notify_on_warning: 1,
        notify_on_critical: 1,
        notify_on_unknown: 1,
        flap_detection_on_ok: 1,
        flap_detection_on_warning: 1,
        flap_detection_on_critical: 1,
        flap_detection_on_unknown: 1,
        is_volatile: 0,
        service_url: '',
        sla_relevant: 1,
        servicegroups: { _ids: [] },
        contactgroups: { _ids: [databaseChecks.includes(key) ? teams.databases : teams.operations] },
        argumentvalues: (command?.commandarguments ?? []).map((item) => ({
          commandargument_id: item.id,
          value: argumentFor(item.human_name, key, check),
        })),
      }),
    };
  });
}
