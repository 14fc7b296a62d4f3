import type { Metric } from './thresholds';

/** One kind of service: what its plugin measures and says. `{0}` is the first metric's value, `{1}` the second's. */
export interface Check {
  name: string;
  command: string;
  metrics: Metric[];
  /** Texts for ok, warning, critical and unknown; a missing one falls back to the ok text. */
  texts: [string, string?, string?, string?];
  long?: string;
  /** Seconds between two checks. */
  interval?: number;
  tags?: string;
  passive?: boolean;
}

const percent = (name: string, warning: number, critical: number): Metric => ({
  name,
  unit: '%',
  order: 'O<W<C',
  min: 0,
  max: 100,
  bounds: [warning, critical],
});

const count = (name: string, warning: number, critical: number, max: number): Metric => ({
  name,
  unit: '',
  order: 'O<W<C',
  min: 0,
  max,
  bounds: [warning, critical],
  whole: true,
});

const traffic = (name: string, max: number): Metric => ({ name, unit: 'MB', order: 'O', min: 0, max, bounds: [] });

export const checks = {
  ping: {
    name: 'Ping',
    command: 'check-icmp',
    metrics: [{ name: 'rta', unit: 'ms', order: 'O<W<C', min: 0, max: 600, bounds: [100, 500] }, percent('pl', 20, 60)],
    texts: [
      'PING OK - Packet loss = {1}%, RTA = {0} ms',
      'PING WARNING - Packet loss = {1}%, RTA = {0} ms',
      'PING CRITICAL - Packet loss = {1}%, RTA = {0} ms',
      'PING UNKNOWN - Could not resolve the host name',
    ],
    interval: 60,
    tags: 'network',
  },
  load: {
    name: 'CPU load',
    command: 'check-by-agent',
    metrics: [
      { name: 'load1', unit: '', order: 'O<W<C', min: 0, max: 32, bounds: [8, 16] },
      { name: 'load5', unit: '', order: 'O<W<C', min: 0, max: 32, bounds: [7, 12] },
      { name: 'load15', unit: '', order: 'O<W<C', min: 0, max: 32, bounds: [6, 10] },
    ],
    texts: [
      'OK - load average: {0}, {1}, {2}',
      'WARNING - load average: {0}, {1}, {2}',
      'CRITICAL - load average: {0}, {1}, {2}',
    ],
    tags: 'linux,performance',
  },
  memory: {
    name: 'Memory usage',
    command: 'check-by-agent',
    metrics: [percent('used', 80, 92), percent('swap', 30, 60)],
    texts: ['Memory OK - {0}% used', 'Memory WARNING - {0}% used', 'Memory CRITICAL - {0}% used, swap {1}%'],
    tags: 'performance',
  },
  disk: {
    name: 'Disk usage /',
    command: 'check-by-agent',
    metrics: [percent('/', 85, 95)],
    texts: ['DISK OK - {0}% of / in use', 'DISK WARNING - {0}% of / in use', 'DISK CRITICAL - {0}% of / in use'],
    long: 'Filesystem  Size  Used  Type\n/           64G   ext4\n/boot       1G    ext4\n/home       120G  xfs',
    interval: 300,
    tags: 'linux,storage',
  },
  diskFree: {
    name: 'Free disk space C:',
    command: 'check-by-agent',
    metrics: [{ name: 'C: free', unit: 'GB', order: 'C<W<O', min: 0, max: 240, bounds: [10, 25] }],
    texts: ['OK: C: has {0} GB free', 'WARNING: C: has only {0} GB free', 'CRITICAL: C: has only {0} GB free'],
    interval: 300,
    tags: 'windows,storage',
  },
  ssh: {
    name: 'SSH',
    command: 'check-ssh',
    metrics: [{ name: 'time', unit: 's', order: 'O', min: 0, max: 2, bounds: [] }],
    texts: [
      'SSH OK - OpenSSH_9.6 (protocol 2.0)',
      'SSH WARNING - answered after {0} s',
      'connect to address port 22: Connection refused',
      'Server answer: no SSH version string received',
    ],
    tags: 'linux',
  },
  http: {
    name: 'HTTPS',
    command: 'check-http',
    metrics: [
      { name: 'time', unit: 's', order: 'O<W<C', min: 0, max: 12, bounds: [2, 5] },
      { name: 'size', unit: 'B', order: 'O', min: 0, max: 80000, bounds: [], whole: true },
    ],
    texts: [
      'HTTP OK: HTTP/1.1 200 OK - {1} bytes in {0} second response time',
      'HTTP WARNING: HTTP/1.1 200 OK - {0} second response time',
      'HTTP CRITICAL: HTTP/1.1 503 Service Unavailable - {0} second response time',
      'HTTP UNKNOWN - Invalid hostname or address',
    ],
    interval: 60,
    tags: 'web',
  },
  certificate: {
    name: 'TLS certificate',
    command: 'check-http',
    metrics: [{ name: 'days', unit: 'd', order: 'C<W<O', min: 0, max: 365, bounds: [7, 30], whole: true }],
    texts: [
      'OK - Certificate will expire in {0} days',
      'WARNING - Certificate expires in {0} days',
      'CRITICAL - Certificate expires in {0} days',
    ],
    interval: 3600,
    tags: 'web,security',
  },
  sessions: {
    name: 'Web sessions',
    command: 'check-by-agent',
    metrics: [{ name: 'sessions', unit: '', order: 'O<W', min: 0, max: 4000, bounds: [2800], whole: true }],
    texts: ['OK: {0} open sessions', 'WARNING: {0} open sessions'],
    tags: 'web',
  },
  database: {
    name: 'Database connections',
    command: 'check-database',
    metrics: [
      count('connections', 160, 190, 200),
      { name: 'slow_queries', unit: 'c', order: 'O', min: 0, max: 40, bounds: [], whole: true },
    ],
    texts: [
      'OK - {0} of 200 connections in use',
      'WARNING - {0} of 200 connections in use',
      'CRITICAL - {0} of 200 connections in use',
      'Access denied for user "monitoring"',
    ],
    tags: 'database',
  },
  replication: {
    name: 'Replication lag',
    command: 'check-database',
    metrics: [{ name: 'lag', unit: 's', order: 'O<W<C', min: 0, max: 900, bounds: [60, 300], whole: true }],
    texts: [
      'Replication OK - {0} s behind',
      'Replication WARNING - {0} s behind',
      'Replication CRITICAL - {0} s behind',
      'Replication thread is not running',
    ],
    tags: 'database',
  },
  backup: {
    name: 'Backup',
    command: 'check-passive',
    metrics: [{ name: 'age', unit: 'h', order: 'O<W<C', min: 0, max: 96, bounds: [26, 50], whole: true }],
    texts: [
      'Backup finished {0} hours ago',
      'Last backup is {0} hours old',
      'No backup for {0} hours',
      'No result from the backup server yet',
    ],
    interval: 3600,
    tags: 'backup',
    passive: true,
  },
  traffic: {
    name: 'Uplink traffic',
    command: 'check-interface',
    metrics: [count('errors', 20, 100, 200), traffic('in', 950), traffic('out', 950)],
    texts: [
      'OK - in {1} MB/s, out {2} MB/s',
      'WARNING - {0} errors on the uplink',
      'CRITICAL - Uplink is down',
      'No answer from the SNMP agent',
    ],
    tags: 'network',
  },
  temperature: {
    name: 'Temperature',
    command: 'check-sensor',
    metrics: [{ name: 'inlet', unit: '°C', order: 'C<W<O<W<C', min: 0, max: 60, bounds: [10, 16, 28, 36] }],
    texts: ['OK - Inlet {0} °C', 'WARNING - Inlet {0} °C', 'CRITICAL - Inlet {0} °C', 'Sensor does not answer'],
    tags: 'environment',
  },
  battery: {
    name: 'Battery charge',
    command: 'check-sensor',
    metrics: [{ name: 'charge', unit: '%', order: 'C<W<O', min: 0, max: 100, bounds: [30, 60] }],
    texts: ['Battery OK - {0}% charged', 'On battery - {0}% charged', 'Battery low - {0}% charged'],
    tags: 'power',
  },
  fan: {
    name: 'Fan resonance',
    command: 'check-sensor',
    metrics: [
      {
        name: 'speed',
        unit: 'rpm',
        order: 'O<W<C<W<O',
        min: 0,
        max: 9000,
        bounds: [3800, 4200, 4600, 5000],
        whole: true,
      },
    ],
    texts: [
      'OK - Fan at {0} rpm',
      'WARNING - {0} rpm is close to the resonance of the rack',
      'CRITICAL - {0} rpm is the resonance of the rack',
    ],
    tags: 'environment',
  },
  licences: {
    name: 'Free licences',
    command: 'check-by-agent',
    metrics: [{ name: 'free', unit: '', order: 'W<O', min: 0, max: 50, bounds: [5], whole: true }],
    texts: ['OK - {0} licences free', 'WARNING - only {0} licences free'],
    interval: 900,
  },
  toner: {
    name: 'Toner',
    command: 'check-printer',
    metrics: ['black', 'cyan', 'magenta', 'yellow', 'drum'].map((name): Metric => ({
      name,
      unit: '%',
      order: 'C<W<O',
      min: 0,
      max: 100,
      bounds: [5, 15],
      whole: true,
    })),
    texts: [
      'OK - black {0}%, cyan {1}%, magenta {2}%, yellow {3}%',
      'WARNING - black {0}%',
      'CRITICAL - black toner is empty ({0}%)',
    ],
    interval: 900,
    tags: 'printer',
  },
  services: {
    name: 'Windows services',
    command: 'check-by-agent',
    metrics: [],
    texts: [
      'OK: All 14 automatic services are running',
      'WARNING: Spooler is starting',
      'CRITICAL: Spooler=stopped, W32Time=stopped',
    ],
    tags: 'windows',
  },
  machines: {
    name: 'Virtual machines',
    command: 'check-hypervisor',
    metrics: [count('running', 60, 70, 80), percent('cpu', 80, 95)],
    texts: [
      'OK - {0} machines running, processor {1}%',
      'WARNING - {0} machines running',
      'CRITICAL - {0} machines running, no room for a failover',
    ],
    tags: 'virtualisation',
  },
  raid: {
    name: 'RAID',
    command: 'check-storage',
    metrics: [],
    texts: [
      'OK - 24 disks online, 2 spares',
      'WARNING - Volume 2 is rebuilding (37%)',
      'CRITICAL - Volume 2 is degraded: slot 11 failed',
      'Controller does not answer',
    ],
    long: 'Volume 1: RAID 6, 12 disks, optimal\nVolume 2: RAID 10, 12 disks\nBattery backup: charged',
    interval: 300,
    tags: 'storage',
  },
} satisfies Record<string, Check>;

export type CheckName = keyof typeof checks;
