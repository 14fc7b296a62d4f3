import { compare, type Difference } from './compare';
import { isOtherwise } from './expected';
import { isAtEase, type Manner, nameOf, plain, type Way } from './manners';
import { shorten } from './shorten';
import type { Player } from './stage';
import { leaveOut, seriesOf, told, stepsOf, type Outcome, type Plan, type Series, type Step } from './steps';

export interface Finding {
  series: Series;
  manner: Manner;
  user: Plan['user'];
  steps: readonly Step[];
  /** The requests that have to take long for it. */
  late: readonly string[];
  differences: readonly Difference[];
  /** Whether two plain runs differ already: then the test itself is wrong. */
  isUncertain: boolean;
}

/** The same steps meet other moments each time. */
const mannersOf = (way: Way): Manner[] =>
  Array.from({ length: isAtEase(way) ? 1 : 2 }, (_, number) => ({ ...way, seed: `slow ${number}` }));

/**
 * Draws series in the plain manner and repeats them in another one. To open the page takes longer than a series, so several
 * share one. A difference comes with the least that shows it.
 */
export async function tryOut(
  player: Player,
  way: Way,
  user: Plan['user'],
  series: readonly Series[],
): Promise<Finding[]> {
  if (series.length === 0) return [];
  const drawn = await player.play({ user, manner: plain, series });
  const repeated = series.map((one, place) => ({ ...one, steps: drawn[place]!.steps }));
  for (const manner of mannersOf(way)) {
    const others = await player.play({ user, manner, series: repeated });
    const place = drawn.findIndex(
      (outcome, index) => !outcome.steps.some(isOtherwise) && compare(outcome, others[index]!).length > 0,
    );
    if (place < 0) continue;
    const finding = await reduce(player, drawn[place]!, { user, manner, series: repeated.slice(0, place + 1) });
    // What comes after a difference differs anyway
    return [finding, ...(await tryOut(player, way, user, series.slice(place + 1)))];
  }
  return [];
}

interface Comparison {
  differences: readonly Difference[];
  /** The names of the other run's requests. */
  requests: readonly string[];
}

/** Does the same in both manners, and compares how the last series ends. */
async function hold(player: Player, plan: Plan): Promise<Comparison> {
  if (plan.series.length === 0) return { differences: [], requests: [] };
  const first = (await player.play({ ...plan, manner: plain })).at(-1)!;
  // Steps that don't even go in the plain manner tell nothing of the other one
  if (first.stuck) return { differences: [], requests: [] };
  const other = (await player.play(plan)).at(-1)!;
  return { differences: compare(first, other), requests: other.requests.map(({ name }) => name) };
}

/** Makes sure that the last series differs, and finds the least that shows it. */
async function reduce(player: Player, drawn: Outcome, plan: Plan): Promise<Finding> {
  const { user, manner, series } = plan;
  const last = series.at(-1)!;
  const finding = { series: last, user, manner, steps: stepsOf(series), late: [], isUncertain: false };
  // Whatever two plain runs do differently isn't the manner's fault
  const again = await player.play({ ...plan, manner: plain });
  const doubts = compare(drawn, again.at(-1)!);
  if (doubts.length > 0) return { ...finding, differences: doubts, isUncertain: true };

  let found: Comparison = { differences: [], requests: [] };
  const shows = async (steps: readonly Step[], late?: readonly string[]): Promise<boolean> => {
    const next = await hold(player, { user, series: seriesOf(steps), manner: { ...manner, ...(late && { late }) } });
    if (next.differences.length > 0) found = next;
    return next.differences.length > 0;
  };
  const whole = (await shows(stepsOf([last]))) ? stepsOf([last]) : stepsOf(series);
  const steps = await shorten(whole, (fewer) => shows(fewer), 40, leaveOut);
  if (found.differences.length === 0) await shows(steps);
  const late = manner.isSlow ? await shorten(found.requests, (fewer) => shows(steps, fewer), 25) : [];
  return { ...finding, steps, late, differences: found.differences };
}

const few = (lines: readonly string[]): string[] => [
  ...lines.slice(0, 8).map((line) => (line.length > 300 ? `${line.slice(0, 300)} …` : line)),
  ...(lines.length > 8 ? [`… and ${lines.length - 8} more`] : []),
];

/** What isn't named there is stored as it was before the series, and not gone. */
const wordFor = (what: Difference['what']): string => (what === 'stored' ? 'changed in the store' : what);

/** A finding as steps that somebody can repeat by hand. */
export function report({ series, manner, user, steps, late, differences, isUncertain }: Finding): string {
  const lines = [
    isUncertain
      ? `UNCERTAIN: two plain runs of ${series.address} differ (seed ${series.seed})`
      : `${series.address} ends differently ${nameOf(manner)} (seed ${series.seed}, ${user})`,
    ...steps.map((step, place) => `  ${place + 1}. ${told(step, place)}`),
    ...(late.length > 0 ? [`  while these are answered late: ${late.join(', ')}`] : []),
    ...differences.flatMap(({ what, plain, other }) => [
      ...few(plain).map((line) => `  ${wordFor(what)}, only without that: ${line}`),
      ...few(other).map((line) => `  ${wordFor(what)}, only ${nameOf(manner)}: ${line}`),
    ]),
  ];
  return lines.join('\n');
}
