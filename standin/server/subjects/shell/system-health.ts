import type { Call } from '../../rules/call';
import { formatTime } from '../../world/clock';
import { curve } from '../../world/random';

const level = (value: number, warning: number, critical: number): string =>
  value >= critical ? 'critical' : value >= warning ? 'warning' : 'ok';

const disk = (name: string, mountpoint: string, used: number): object => ({
  disk: name,
  mountpoint,
  use_percentage: used,
  size: '200G',
  state: level(used, 80, 95),
});

/** The server's own health: a disk that fills up, and a satellite that lost its connection. */
export function systemHealth({ user, world }: Call): object {
  const now = world.clock.now();
  const load = (minutes: number): number => Number((0.4 + 3 * curve('load', now, 60 * minutes)).toFixed(2));
  const memory = Math.round(48 + 20 * curve('memory', now, 7200));
  const satellite = (name: string, status: number, lastSeen: number, used: number): object => ({
    name,
    satellite_status: { status, last_seen: formatTime(lastSeen, user.timezone) },
    satellite_information: {
      system_health: {
        cpu_state: 'ok',
        cpu_load1: load(1),
        cpu_load5: load(5),
        cpu_load15: load(15),
        memory: { memory: { state: 'ok', percentage: memory - 9 }, swap: { state: 'ok', percentage: 2 } },
        disks: [disk('/dev/vda1', '/', used)],
      },
    },
  });
  return {
    cache_readable: true,
    state: 'warning',
    update: formatTime(Math.floor(now / 60) * 60, user.timezone),
    errorCount: 1,
    isNagiosRunning: true,
    gearman_reachable: true,
    gearman_worker_running: true,
    isNdoInstalled: false,
    isNdoRunning: false,
    isStatusengineInstalled: true,
    isStatusengineRunning: true,
    isStatusenginePerfdataProcessor: true,
    isNpcdRunning: false,
    isVtxCmdRunning: true,
    isWebsocketServerRunning: true,
    isNodeJsServerRunning: true,
    load: { state: 'ok', load1: load(1), load5: load(5), load15: load(15), cores: 8 },
    memory_usage: { memory: { state: 'ok', percentage: memory }, swap: { state: 'ok', percentage: 4 } },
    disk_usage: [disk('/dev/sda1', '/', 41), disk('/dev/sdb1', '/var/lib/mysql', 86)],
    isDistributeModuleInstalled: true,
    isZorvRunning: true,
    satellites: [satellite('Tallinn satellite', 1, now - 20, 37), satellite('Riga satellite', 2, now - 5400, 52)],
    satellites_state: 'critical',
    errorCountSatellites: 1,
  };
}
