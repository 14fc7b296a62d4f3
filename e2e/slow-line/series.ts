import { compare, type Difference } from './compare';
import { shorten } from './shorten';
import type { Player } from './stage';
import {
  leaveOut,
  seriesOf,
  told,
  stepsOf,
  type Outcome,
  type Plan,
  type Series,
  type Slow,
  type Speed,
  type Step,
} from './steps';

export interface Finding {
  series: Series;
  user: Plan['user'];
  steps: readonly Step[];
  /** The requests that have to take long for it. */
  late: readonly string[];
  differences: readonly Difference[];
  /** Whether two quick runs differ already: then the test itself is wrong. */
  isUncertain: boolean;
}

/** The same steps meet other answers each time. */
const slowRuns = 2;

/**
 * Draws series on the quick line and repeats them on the slow one. To open the page takes longer than a series, so several
 * share one. A difference comes with the least that shows it.
 */
export async function tryOut(player: Player, user: Plan['user'], series: readonly Series[]): Promise<Finding[]> {
  if (series.length === 0) return [];
  const drawn = await player.play({ user, speed: 'quick', series });
  const repeated = series.map((one, place) => ({ ...one, steps: drawn[place]!.steps }));
  for (let number = 0; number < slowRuns; number++) {
    const speed = { seed: `slow ${number}` };
    const slow = await player.play({ user, speed, series: repeated });
    const place = drawn.findIndex((outcome, index) => compare(outcome, slow[index]!).length > 0);
    if (place < 0) continue;
    const finding = await reduce(player, drawn[place]!, speed, { user, series: repeated.slice(0, place + 1) });
    // What comes after a difference differs anyway
    return [finding, ...(await tryOut(player, user, series.slice(place + 1)))];
  }
  return [];
}

interface Comparison {
  differences: readonly Difference[];
  /** The names of the slow run's requests. */
  requests: readonly string[];
}

/** Does the same at both speeds, and compares how the last series ends. */
export async function hold(
  player: Player,
  user: Plan['user'],
  series: readonly Series[],
  speed: Speed,
): Promise<Comparison> {
  if (series.length === 0) return { differences: [], requests: [] };
  const quick = (await player.play({ user, speed: 'quick', series })).at(-1)!;
  // Steps that don't even go on the quick line tell nothing of the slow one
  if (quick.stuck) return { differences: [], requests: [] };
  const slow = (await player.play({ user, speed, series })).at(-1)!;
  return { differences: compare(quick, slow), requests: slow.requests.map(({ name }) => name) };
}

/** Makes sure that the last series differs, and finds the least that shows it. */
async function reduce(player: Player, drawn: Outcome, speed: Slow, plan: Omit<Plan, 'speed'>): Promise<Finding> {
  const { user, series } = plan;
  const last = series.at(-1)!;
  const finding = { series: last, user, steps: stepsOf(series), late: [], isUncertain: false };
  // Whatever two quick runs do differently isn't the line's fault
  const again = await player.play({ ...plan, speed: 'quick' });
  const doubts = compare(drawn, again.at(-1)!);
  if (doubts.length > 0) return { ...finding, differences: doubts, isUncertain: true };

  let found: Comparison = { differences: [], requests: [] };
  const shows = async (steps: readonly Step[], speed: Slow): Promise<boolean> => {
    const next = await hold(player, user, seriesOf(steps), speed);
    if (next.differences.length > 0) found = next;
    return next.differences.length > 0;
  };
  const whole = (await shows(stepsOf([last]), speed)) ? stepsOf([last]) : stepsOf(series);
  const steps = await shorten(whole, (fewer) => shows(fewer, speed), 40, leaveOut);
  if (found.differences.length === 0) await shows(steps, speed);
  const late = await shorten(found.requests, (fewer) => shows(steps, { ...speed, late: fewer }), 25);
  return { ...finding, steps, late, differences: found.differences };
}

const few = (lines: readonly string[]): string[] => [
  ...lines.slice(0, 8).map((line) => (line.length > 300 ? `${line.slice(0, 300)} …` : line)),
  ...(lines.length > 8 ? [`… and ${lines.length - 8} more`] : []),
];

/** A finding as steps that somebody can repeat by hand. */
export function report({ series, user, steps, late, differences, isUncertain }: Finding): string {
  const lines = [
    isUncertain
      ? `UNCERTAIN: two quick runs of ${series.address} differ (seed ${series.seed})`
      : `${series.address} ends differently on a slow line (seed ${series.seed}, ${user})`,
    ...steps.map((step, place) => `  ${place + 1}. ${told(step, place)}`),
    ...(late.length > 0 ? [`  while these are answered late: ${late.join(', ')}`] : []),
    ...differences.flatMap(({ what, quick, slow }) => [
      ...few(quick).map((line) => `  ${what}, only when quick: ${line}`),
      ...few(slow).map((line) => `  ${what}, only when slow:  ${line}`),
    ]),
  ];
  return lines.join('\n');
}
