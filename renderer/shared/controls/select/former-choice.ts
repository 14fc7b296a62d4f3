import { isChosen } from './select-rules';

/** As one text: the same ids come once as numbers and once as texts, and options have an order of their own. */
const textOf = (choice: unknown): string =>
  Array.isArray(choice) ? JSON.stringify(choice.map(String).sort()) : isChosen(choice) ? String(choice) : '';

export const isSameChoice = (one: unknown, other: unknown): boolean => textOf(one) === textOf(other);

function notIn(choice: unknown): (value: unknown) => boolean {
  const values = new Set([choice].flat().map(String));
  return (value) => !values.has(String(value));
}

/**
 * What was chosen and is no option here, by whose choice it is, such as a form's field: in a list of rows a select can stand for
 * another row's by now.
 */
const elsewhere = new WeakMap<object, unknown>();

/**
 * What to look for among new options. Another container or host takes away what it doesn't offer, and whoever goes on to one
 * that does has it again.
 */
export function wantedChoice(bound: unknown, owner: object | undefined): unknown {
  const missing = owner && elsewhere.get(owner);
  if (Array.isArray(bound) && Array.isArray(missing)) return [...(bound as unknown[]), ...(missing as unknown[])];
  return isChosen(bound) ? bound : (missing ?? bound);
}

const onlyThose = (choice: unknown, count: (value: unknown) => boolean): unknown =>
  Array.isArray(choice) ? choice.filter(count) : count(choice) ? choice : undefined;

/** New options have left this much of it. */
export const keepMissing = (wanted: unknown, left: unknown, owner: object): void =>
  void elsewhere.set(owner, onlyThose(wanted, notIn(left)));

/** What is left of another choice, such as a template's, among the same options: what was missing still is. */
export function leftOf(wanted: unknown, bound: unknown, owner: object): unknown {
  if (!Array.isArray(wanted) && !isChosen(wanted)) {
    forgetMissing(owner);
    return wanted;
  }
  const left = onlyThose(wanted, notIn(elsewhere.get(owner)));
  keepMissing(wanted, left, owner);
  return left ?? bound;
}

/** With another record, or another choice in its place. */
export const forgetMissing = (owner: object | undefined): void => void (owner && elsewhere.delete(owner));
