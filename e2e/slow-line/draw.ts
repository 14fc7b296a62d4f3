import { pick, type Random } from '../../standin/server/world/random';
import type { ControlName, Step } from './steps';

/** What could be done now. */
export interface Choice extends ControlName {
  state: string;
  /** The type of an input. */
  type: string;
  /** Whether it belongs to the screen or to the frame around all of them. */
  isInFrame: boolean;
  sends: boolean;
}

export type Drawn =
  | { action: 'type' | 'tick' | 'press' | 'choose'; choice: Choice; value?: string; search?: string }
  | { action: 'open'; value: string }
  | { action: 'back' };

const words = ['a', 'b', 'web', 'Ada', 'Berlin', 'x1', ''];
const values: Record<string, readonly string[]> = {
  number: ['1', '5', '20', '300'],
  date: ['2030-02-01', '2030-03-05'],
  time: ['08:00', '17:30'],
  'datetime-local': ['2030-02-01T08:00', '2030-03-05T17:30'],
  color: ['#112233', '#ddeeff'],
  range: ['1', '2'],
};

const isSame = (one: ControlName, other: ControlName): boolean =>
  one.kind === other.kind && one.name === other.name && one.place === other.place && one.number === other.number;

/** Doing something again shows the most; then sending what was just entered. */
function weightOf(choice: Choice, steps: readonly Step[]): number {
  const isEntered = choice.kind !== 'button' && choice.kind !== 'link';
  const again = steps.filter(({ control }) => control && isSame(control, choice)).length;
  if (again > 0 && isEntered) return 40;
  if (choice.sends)
    return steps.some(({ action }) => action === 'type' || action === 'tick' || action === 'choose') ? 25 : 4;
  return again > 0 ? 12 : 0;
}

const shares: Record<ControlName['kind'], number> = { field: 14, box: 12, select: 22, button: 24, link: 8 };

function weights(choices: readonly Choice[], steps: readonly Step[]): number[] {
  const groupOf = ({ kind, isInFrame }: Choice): string => `${kind} ${isInFrame}`;
  const sizes = new Map<string, number>();
  for (const choice of choices) sizes.set(groupOf(choice), (sizes.get(groupOf(choice)) ?? 0) + 1);
  return choices.map((choice) => {
    const share = choice.isInFrame ? 2 : shares[choice.kind];
    return weightOf(choice, steps) + share / (sizes.get(groupOf(choice)) ?? 1);
  });
}

function pickWeighted<Item>(random: Random, items: readonly Item[], weights: readonly number[]): Item | undefined {
  let place = random() * weights.reduce((sum, weight) => sum + weight, 0);
  return items.find((_, index) => (place -= weights[index]!) < 0);
}

/** Draws the next step from what is there; `ways` are addresses that lead to the screen or to others of its kind. */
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
