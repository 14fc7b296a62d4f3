import { valuesOf } from '../shared/records';
import { marker } from '../shared/translation/marker';
import type { MemoryUsage, SatelliteInformation, SatelliteSystem } from './satellites.records';

/** What a satellite told of itself; 'none' before its first report, 'unreadable' when the server could not read it. */
export function systemOf({ system_health_json: told }: SatelliteInformation): SatelliteSystem | 'none' | 'unreadable' {
  // The server writes an empty record as an empty list
  if (!told || (typeof told === 'object' && Object.keys(told).length === 0)) return 'none';
  return typeof told === 'object' && !Array.isArray(told) ? (told as SatelliteSystem) : 'unreadable';
}

export interface Usage {
  label: string;
  /** Of a disk. */
  place?: string;
  used: number | string;
  total: number | string;
  /** Gigabytes; disks bring their units along. */
  isMemory: boolean;
  percentage: number;
  colour: string;
}

const colourOf = (state: string): string =>
  state === 'critical' ? 'bg-danger' : state === 'warning' ? 'bg-warning' : 'bg-success';

const memoryUsage = (label: string, { used, total, percentage, state }: MemoryUsage): Usage => ({
  label,
  used: used / 1024,
  total: total / 1024,
  isMemory: true,
  percentage,
  colour: colourOf(state),
});

/** How full memory and disks are, in the order in which they are shown. */
export const usagesOf = ({ memory, disks }: SatelliteSystem): Usage[] => [
  ...(memory?.memory ? [memoryUsage(marker('Memory'), memory.memory)] : []),
  ...(memory?.swap ? [memoryUsage(marker('Swap'), memory.swap)] : []),
  ...valuesOf(disks).map(({ mountpoint, used, size, use_percentage, state }) => ({
    label: marker('Disk'),
    place: mountpoint,
    used,
    total: size,
    isMemory: false,
    percentage: use_percentage,
    colour: colourOf(state),
  })),
];
