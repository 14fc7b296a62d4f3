import { TimeRange } from '../../shared/charts/time-range';

const day = 86_400;
/** In seconds. Each is a multiple of those before it, so that fine ticks never stand beside coarse ones. */
const steps = [1, 5, 15, 60, 300, 900, 3600, 10_800, 21_600, 43_200, ...[1, 2, 4, 8, 16, 32, 64].map((n) => n * day)];

export interface TimeSteps {
  major: number;
  /** 0 when there is nothing finer. */
  minor: number;
}

export function timeSteps(span: number, mostTicks: number): TimeSteps {
  const major = steps.find((step) => span / step <= mostTicks) ?? steps.at(-1)!;
  return { major, minor: steps.findLast((step) => step <= major / 3) ?? 0 };
}

/**
 * The multiples of a step on the clocks of a time zone, as Unix seconds: midnight stays midnight when the clocks change.
 * `offsetAt` tells, for Unix seconds, how many seconds the zone is ahead of UTC.
 */
export function timeTicks({ start, end }: TimeRange, step: number, offsetAt: (seconds: number) => number): number[] {
  const ticks: number[] = [];
  if (step <= 0) return ticks;
  let offset = offsetAt(start);
  for (let wall = Math.ceil((start + offset) / step) * step; wall - offset <= end; wall += step) {
    offset = offsetAt(wall - offset);
    const instant = wall - offset;
    if (instant >= start && instant <= end && instant > (ticks.at(-1) ?? -Infinity)) ticks.push(instant);
  }
  return ticks;
}

/** The first and the last tick always keep their label; others give way when they come too close to one of them. */
export function labelledTicks(ticks: readonly number[], room: number): boolean[] {
  const first = ticks[0]!;
  const last = ticks.at(-1)!;
  return ticks.map((tick) => tick === first || tick === last || (tick - first >= room && last - tick >= room));
}
