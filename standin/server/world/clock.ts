/** The world's time in seconds. Everything that changes is worked out from it, so freezing it freezes the world. */
export class Clock {
  private frozenAt: number | undefined;
  private shift = 0;

  constructor(frozenAt?: number) {
    this.frozenAt = frozenAt;
  }

  now(): number {
    return this.frozenAt ?? Math.floor(Date.now() / 1000) + this.shift;
  }

  freeze(time = this.now()): void {
    this.frozenAt = time;
  }

  /** Moves the time on, whether it runs or stands still. */
  advance(seconds: number): void {
    if (this.frozenAt === undefined) this.shift += seconds;
    else this.frozenAt += seconds;
  }

  resume(): void {
    this.frozenAt = undefined;
  }
}

const offsets = new Map<string, number>();

/** Seconds between a zone's wall clock and UTC. Asked for every shown time of long lists, hence kept for each hour. */
export function zoneOffset(zone: string, time: number): number {
  const hour = Math.floor(time / 3600);
  const key = `${zone}:${hour}`;
  let offset = offsets.get(key);
  if (offset === undefined) {
    const parts = new Intl.DateTimeFormat('en-US', {
      timeZone: zone,
      hourCycle: 'h23',
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: 'numeric',
    }).formatToParts(hour * 3600000);
    const part = (type: string): number => Number(parts.find((candidate) => candidate.type === type)?.value ?? 0);
    offset = Date.UTC(part('year'), part('month') - 1, part('day'), part('hour'), part('minute')) / 1000 - hour * 3600;
    offsets.set(key, offset);
  }
  return offset;
}

const two = (value: number): string => String(value).padStart(2, '0');

/** "31.12.2026 14:05:01" in the given zone: the form in which the server sends times that are shown as they are. */
export function formatTime(time: number, zone: string): string {
  const date = new Date((time + zoneOffset(zone, time)) * 1000);
  const day = `${two(date.getUTCDate())}.${two(date.getUTCMonth() + 1)}.${date.getUTCFullYear()}`;
  return `${day} ${two(date.getUTCHours())}:${two(date.getUTCMinutes())}:${two(date.getUTCSeconds())}`;
}

/** Reads "31.12.2026 14:05" (and its parts) as wall-clock time of the zone; undefined when it is no time. */
export function parseTime(text: string, zone: string): number | undefined {
  const match = /^(\d{1,2})\.(\d{1,2})\.(\d{4})(?:[ T](\d{1,2}):(\d{2})(?::(\d{2}))?)?$/.exec(text.trim());
  if (!match) {
    const other = Date.parse(text);
    return Number.isNaN(other) ? undefined : Math.floor(other / 1000);
  }
  const [, day, month, year, hour, minute, second] = match.map((part) => Number(part ?? 0));
  const wall = Date.UTC(year ?? 0, (month ?? 1) - 1, day, hour, minute, second) / 1000;
  return wall - zoneOffset(zone, wall - zoneOffset(zone, wall));
}

/** "2 days, 3 hours": the two largest units that are not zero. */
export function duration(seconds: number): string {
  const units: [string, number][] = [
    ['day', 86400],
    ['hour', 3600],
    ['minute', 60],
    ['second', 1],
  ];
  const parts: string[] = [];
  let rest = Math.max(0, Math.round(seconds));
  for (const [name, size] of units) {
    const count = Math.floor(rest / size);
    rest -= count * size;
    if (count > 0 && parts.length < 2) parts.push(`${count} ${name}${count === 1 ? '' : 's'}`);
  }
  return parts.join(', ') || '0 seconds';
}
