import { pick, type Random } from '../../standin/server/world/random';
import { isSame, type ControlName, type Step } from './steps';

/** What could be done now. */
export interface Choice extends ControlName {
  state: string;
  /** The type of an input. */
  type: string;
  /** Whether it belongs to the screen or to the frame around all of them. */
  isInFrame: boolean;
  /** Whether it stands in a menu or window that is open above the page. */
  isAbove: boolean;
  sends: boolean;
  /** Whether it has to be filled in, and is empty. */
  isNeeded: boolean;
}

export type Drawn =
  | { action: 'type' | 'tick' | 'press' | 'choose'; choice: Choice; value?: string; search?: string }
  | { action: 'open'; value: string }
  | { action: 'back' };

const words = ['a', 'web', 'Ada', 'Berlin', ''];
const values: Record<string, readonly string[]> = {
  number: ['1', '5', '20', '300'],
  date: ['2030-02-01', '2030-03-05'],
  time: ['08:00', '17:30'],
  'datetime-local': ['2030-02-01T08:00', '2030-03-05T17:30'],
  color: ['#112233', '#ddeeff'],
  range: ['1', '2'],
};

const isEntry = ({ kind }: ControlName): boolean => kind === 'field' || kind === 'box' || kind === 'select';

/** They are pressed now and then anyway, and the rest of the series is spent elsewhere. */
const leadsAway = ({ name }: ControlName): boolean => /^(back|cancel|home)$/i.test(name);

const shares: Record<ControlName['kind'], number> = { field: 14, box: 12, select: 22, button: 24, link: 8 };

/**
 * To do something again shows the most; then to send what was just entered, for which forms have to be filled in. All
 * else is as likely as others of its kind together.
 */
function weightOf(choice: Choice, steps: readonly Step[], alike: number): number {
  if (choice.isAbove && !isEntry(choice) && !choice.sends) return 40 / alike;
  if (choice.isInFrame) return 3 / alike;
  if (leadsAway(choice)) return 1;
  const again = steps.filter(({ control }) => control && isSame(control, choice)).length;
  const share = shares[choice.kind] / alike;
  if (choice.isNeeded) return share + (again > 0 ? 0 : 10);
  if (choice.sends) return share + (steps.some(({ control }) => control && isEntry(control)) ? 15 : 2);
  if (again > 0) return share + (isEntry(choice) ? 35 : 10);
  return share;
}

function weights(choices: readonly Choice[], steps: readonly Step[]): number[] {
  const groupOf = ({ kind, isInFrame, isAbove }: Choice): string =>
    isAbove ? `${kind} above` : isInFrame ? 'frame' : kind;
  const sizes = new Map<string, number>();
  for (const choice of choices) sizes.set(groupOf(choice), (sizes.get(groupOf(choice)) ?? 0) + 1);
  return choices.map((choice) => weightOf(choice, steps, sizes.get(groupOf(choice)) ?? 1));
}

function pickWeighted<Item>(random: Random, items: readonly Item[], weights: readonly number[]): Item | undefined {
  let place = random() * weights.reduce((sum, weight) => sum + weight, 0);
  return items.find((_, index) => (place -= weights[index]!) < 0);
}

/** Draws the next step from what is there; `ways` are addresses that lead to the screen or to another one of its kind. */
export function draw(
  random: Random,
  choices: readonly Choice[],
  steps: readonly Step[],
  ways: readonly string[],
): Drawn {
  const whim = random();
  if (whim < 0.04 && steps.length > 0) return { action: 'back' };
  if ((whim < 0.12 && ways.length > 0) || choices.length === 0) return { action: 'open', value: pick(random, ways) };
  const choice = pickWeighted(random, choices, weights(choices, steps)) ?? choices[0]!;
  switch (choice.kind) {
    case 'field':
      return { action: 'type', choice, value: pick(random, values[choice.type] ?? words) };
    case 'box':
      return { action: 'tick', choice };
    case 'select':
      return { action: 'choose', choice, ...(random() < 0.25 ? { search: pick(random, ['a', 'b', 'e', 's']) } : {}) };
    case 'button':
    case 'link':
      return { action: 'press', choice };
  }
}
