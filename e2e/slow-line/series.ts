import { compare, type Difference } from './compare';
import { shorten } from './shorten';
import type { Player } from './stage';
import { told, type Outcome, type Plan, type Speed, type Step } from './steps';

export interface Series {
  seed: string;
  address: string;
  user: Plan['user'];
  length: number;
}

export interface Finding {
  series: Series;
  steps: readonly Step[];
  /** The requests that have to take long for it. */
  late: readonly string[];
  differences: readonly Difference[];
  /** Whether two quick runs differ already: then the test itself is wrong. */
  isUncertain: boolean;
}

async function held(
  player: Player,
  series: Series,
  steps: readonly Step[],
  speed: Speed,
): Promise<[Difference[], Outcome]> {
  const { seed, address, user } = series;
  const quick = await player.play({ seed, address, user, steps, speed: 'quick' });
  if (quick.stuck) return [[], quick];
  const slow = await player.play({ seed, address, user, steps, speed });
  return [compare(quick, slow), slow];
}

/** The same steps meet other answers each time. */
const slowRuns = 2;

/** Draws a series on the quick line and repeats it on the slow one; a difference comes with the least that shows it. */
export async function tryOut(player: Player, series: Series): Promise<Finding | undefined> {
  const { seed, address, user, length } = series;
  const drawn = await player.play({ seed, address, user, steps: length, speed: 'quick' });
  for (let number = 0; number < slowRuns; number++) {
    const speed = { seed: `${seed} ${number}` };
    const slow = await player.play({ seed, address, user, steps: drawn.steps, speed });
    if (compare(drawn, slow).length > 0) return reduce(player, series, drawn, slow, speed);
  }
  return undefined;
}

/** Makes sure of a difference, and finds the least that shows it. */
async function reduce(
  player: Player,
  series: Series,
  drawn: Outcome,
  slow: Outcome,
  speed: { seed: string },
): Promise<Finding> {
  const { seed, address, user } = series;
  const again = await player.play({ seed, address, user, steps: drawn.steps, speed: 'quick' });
  const doubts = compare(drawn, again);
  if (doubts.length > 0) return { series, steps: drawn.steps, late: [], differences: doubts, isUncertain: true };

  let differences: readonly Difference[] = compare(drawn, slow);
  let last = slow;
  const shows = async (steps: readonly Step[], speed: Speed): Promise<boolean> => {
    const [found, outcome] = await held(player, series, steps, speed);
    if (found.length === 0) return false;
    [differences, last] = [found, outcome];
    return true;
  };
  const steps = await shorten(drawn.steps, (fewer) => shows(fewer, speed), 25);
  const all = last.requests.map(({ name }) => name);
  const late = await shorten(all, (fewer) => shows(steps, { ...speed, late: fewer }), 40);
  return { series, steps, late, differences, isUncertain: false };
}

const few = (lines: readonly string[]): string[] => [
  ...lines.slice(0, 8).map((line) => (line.length > 300 ? `${line.slice(0, 300)} …` : line)),
  ...(lines.length > 8 ? [`… and ${lines.length - 8} more`] : []),
];

/** A finding as steps that somebody can repeat by hand. */
export function report({ series, steps, late, differences, isUncertain }: Finding): string {
  const lines = [
    isUncertain
      ? `UNCERTAIN: two quick runs of ${series.address} differ (seed ${series.seed})`
      : `${series.address} ends differently on a slow line (seed ${series.seed}, ${series.user})`,
    `  open #/${series.address}`,
    ...steps.map((step, place) => `  ${place + 1}. ${told(step)}`),
    ...(late.length > 0 ? [`  while these are answered late: ${late.join(', ')}`] : []),
    ...differences.flatMap(({ what, quick, slow }) => [
      ...few(quick).map((line) => `  ${what}, only when quick: ${line}`),
      ...few(slow).map((line) => `  ${what}, only when slow:  ${line}`),
    ]),
  ];
  return lines.join('\n');
}
