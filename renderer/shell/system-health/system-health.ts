import { valuesOf } from '../../shared/records';
import { marker } from '../../shared/translation/marker';

export interface ResourceUsage {
  state?: string;
  percentage?: number;
}

export interface DiskUsage {
  state?: string;
  disk?: string;
  mountpoint?: string;
  use_percentage?: number;
}

export interface MemoryUsage {
  memory?: ResourceUsage;
  swap?: ResourceUsage;
}

export interface SatelliteHealth {
  name: string;
  satellite_status?: { status?: number; last_seen?: string };
  satellite_information?: {
    system_health?: {
      cpu_state?: string;
      cpu_load1?: number;
      cpu_load5?: number;
      cpu_load15?: number;
      memory?: MemoryUsage;
      disks?: DiskUsage[];
    };
  };
}

/** What the server reports of itself. Everything can be missing. */
export interface SystemHealthRecord {
  /** Not true: the server could not read its own health. */
  cache_readable?: boolean;
  state: string;
  update: string;
  errorCount: number;
  isNagiosRunning?: boolean;
  gearman_reachable?: boolean;
  gearman_worker_running?: boolean;
  isNdoInstalled?: boolean;
  isNdoRunning?: boolean;
  isStatusengineInstalled?: boolean;
  isStatusengineRunning?: boolean;
  isStatusenginePerfdataProcessor?: boolean;
  isNpcdRunning?: boolean;
  isVtxCmdRunning?: boolean;
  isWebsocketServerRunning?: boolean;
  isNodeJsServerRunning?: boolean;
  load?: { state?: string; load1?: number; load5?: number; load15?: number };
  memory_usage?: MemoryUsage;
  disk_usage?: DiskUsage[];
  isDistributeModuleInstalled?: boolean;
  isZorvRunning?: boolean;
  satellites?: SatelliteHealth[];
  satellites_state?: string;
  errorCountSatellites?: number;
}

export const unknownHealth: SystemHealthRecord = { state: 'unknown', update: 'n/a', errorCount: 0 };

export interface HealthRow {
  title: string;
  severity: 'critical' | 'warning';
  /** To be translated. */
  text: string;
  /** Stands behind the text as it is: names and numbers. */
  detail?: string;
  /** A time that is introduced by a text of its own. */
  lastSeen?: string;
  percentage?: number;
}

export interface HealthStyle {
  icon: string;
  band: string;
  button: string;
}

const styles: Record<string, HealthStyle> = {
  ok: { icon: 'up', band: 'bg-up', button: 'btn-success' },
  warning: { icon: 'warning', band: 'bg-warning', button: 'btn-warning' },
  critical: { icon: 'down', band: 'bg-down', button: 'btn-danger' },
};

export const healthStyle = (state: string): HealthStyle =>
  styles[state] ?? { icon: 'text-primary', band: 'bg-primary', button: 'btn-primary' };

const severityOf = (state: string | undefined): HealthRow['severity'] =>
  state === 'critical' ? 'critical' : 'warning';
const needsAttention = (usage: { state?: string } | undefined): boolean => usage !== undefined && usage.state !== 'ok';

function loadRow(title: string, state: string | undefined, loads: (number | undefined)[]): HealthRow {
  const detail = loads.filter((load) => load !== undefined).join(', ');
  return { title, severity: severityOf(state), text: marker('High CPU usage'), detail };
}

function memoryRows(title: string, usage: MemoryUsage | undefined): HealthRow[] {
  const kinds = [
    ['Memory', usage?.memory],
    ['Swap', usage?.swap],
  ] as const;
  return kinds
    .filter(([, kind]) => needsAttention(kind))
    .map(([detail, kind]) => ({
      title,
      severity: severityOf(kind?.state),
      text: marker('High memory usage'),
      detail,
      percentage: kind?.percentage,
    }));
}

const diskRows = (title: string, disks: readonly DiskUsage[] | undefined): HealthRow[] =>
  valuesOf(disks)
    .filter(needsAttention)
    .map((disk) => ({
      title,
      severity: severityOf(disk.state),
      text: marker('Low disk space'),
      detail: disk.mountpoint || disk.disk,
      percentage: disk.use_percentage,
    }));

/** What is wrong with the system, the gravest first. A missing field counts as false. */
export function systemRows(health: SystemHealthRecord): HealthRow[] {
  const title = marker('System');
  const services: [wrong: boolean, severity: HealthRow['severity'], text: string][] = [
    [!health.isNagiosRunning, 'critical', marker('Monitoring engine is not running!')],
    [!health.gearman_reachable, 'critical', marker('Gearman job server not reachable!')],
    [!health.gearman_worker_running, 'critical', marker('Service gearman_worker is not running!')],
    [
      health.isNdoInstalled === true && !health.isNdoRunning,
      'critical',
      marker('Database connector NDOUtils is not running!'),
    ],
    [
      health.isStatusengineInstalled === true && !health.isStatusengineRunning,
      'critical',
      marker('Database connector Statusengine is not running!'),
    ],
    [
      health.isStatusenginePerfdataProcessor === true && !health.isStatusengineRunning,
      'warning',
      marker('Performance data processer Statusengine is not running!'),
    ],
    [
      !health.isStatusenginePerfdataProcessor && !health.isNpcdRunning,
      'warning',
      marker('Performance data processer NPCD is not running!'),
    ],
    [!health.isVtxCmdRunning, 'warning', marker('Service vtx_cmd is not running!')],
    [!health.isWebsocketServerRunning, 'warning', marker('Service vantorix-websocket is not running!')],
    [!health.isNodeJsServerRunning, 'warning', marker('Nodejs backend is not running')],
  ];
  const { load } = health;
  return [
    ...services.filter(([wrong]) => wrong).map(([, severity, text]) => ({ title, severity, text })),
    ...(load && needsAttention(load) ? [loadRow(title, load.state, [load.load1, load.load5, load.load15])] : []),
    ...memoryRows(title, health.memory_usage),
    ...diskRows(title, health.disk_usage),
    ...(health.isDistributeModuleInstalled && !health.isZorvRunning
      ? [{ title, severity: 'warning' as const, text: marker('Service ZORV is not running!') }]
      : []),
  ];
}

const synchronised = 1;
const syncFailed = 2;

export function satelliteRows(satellites: readonly SatelliteHealth[] | undefined): HealthRow[] {
  return valuesOf(satellites).flatMap(({ name, satellite_status, satellite_information }) => {
    const { status, last_seen: lastSeen } = satellite_status ?? {};
    const health = satellite_information?.system_health;
    const loads = [health?.cpu_load1, health?.cpu_load5, health?.cpu_load15];
    return [
      ...(status === synchronised
        ? []
        : [
            {
              title: name,
              severity: status === syncFailed ? ('critical' as const) : ('warning' as const),
              text: marker('Sync failed'),
              lastSeen: lastSeen || undefined,
            },
          ]),
      ...(health?.cpu_state && health.cpu_state !== 'ok' ? [loadRow(name, health.cpu_state, loads)] : []),
      ...memoryRows(name, health?.memory),
      ...diskRows(name, health?.disks),
    ];
  });
}
