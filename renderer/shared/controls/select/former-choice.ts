import { isChosen } from './choices';

/** As one text: the same ids come once as numbers and once as texts, and options have an order of their own. */
const textOf = (choice: unknown): string =>
  Array.isArray(choice) ? JSON.stringify(choice.map(String).sort()) : isChosen(choice) ? String(choice) : '';

export const isSameChoice = (one: unknown, other: unknown): boolean => textOf(one) === textOf(other);

function notIn(choice: unknown): (value: unknown) => boolean {
  const values = new Set([choice].flat().map(String));
  return (value) => !values.has(String(value));
}

const onlyThose = (choice: unknown, count: (value: unknown) => boolean): unknown =>
  Array.isArray(choice) ? choice.filter(count) : count(choice) ? choice : undefined;

/** What new options lack of a choice. */
export const missingFrom = (wanted: unknown, left: unknown): unknown => onlyThose(wanted, notIn(left));

/** What to look for among new options. */
export function withMissing(chosen: unknown, missing: unknown): unknown {
  if (Array.isArray(chosen) && Array.isArray(missing)) return [...(chosen as unknown[]), ...(missing as unknown[])];
  return isChosen(chosen) ? chosen : (missing ?? chosen);
}

/** Some lists have an order, such as a rotation's maps: what is missing keeps its place. */
function inOrder(wanted: readonly unknown[], chosen: readonly unknown[], missing: readonly unknown[]): unknown[] {
  const all = [...chosen, ...missing];
  const isGone = notIn(all);
  return [...wanted.filter((value) => !isGone(value)), ...all.filter(notIn(wanted))];
}

interface Elsewhere {
  readonly missing: unknown;
  /** That and what was chosen beside it, in the order of choosing. */
  readonly wanted: unknown;
}

/**
 * What was chosen and is no option here: another container or host takes away what it doesn't offer, and whoever goes on to one that
 * does has it again. It belongs to whose choice it is, such as a form's field: in a list of rows a select can stand for another row's
 * by now.
 */
const elsewhere = new WeakMap<object, Elsewhere>();

export const missingOf = (owner: object | undefined): unknown => owner && elsewhere.get(owner)?.missing;

export function wantedChoice(chosen: unknown, owner: object | undefined): unknown {
  const { missing, wanted } = (owner && elsewhere.get(owner)) ?? {};
  const areLists = Array.isArray(chosen) && Array.isArray(missing) && Array.isArray(wanted);
  return areLists ? inOrder(wanted, chosen, missing) : withMissing(chosen, missing);
}

/** `held` is what was chosen before it went, or is chosen beside it since. */
export const keepMissing = (missing: unknown, owner: object, held: unknown): void =>
  void elsewhere.set(owner, { missing, wanted: wantedChoice(held, owner) });

/** With another record, or another choice in its place. */
export const forgetMissing = (owner: object | undefined): void => void (owner && elsewhere.delete(owner));

/** What is left of another choice, such as a template's, among the same options: what was missing still is. */
export function leftOf(wanted: unknown, chosen: unknown, owner: object): unknown {
  if (!Array.isArray(wanted) && !isChosen(wanted)) {
    forgetMissing(owner);
    return wanted;
  }
  const left = onlyThose(wanted, notIn(missingOf(owner)));
  keepMissing(missingFrom(wanted, left), owner, wanted);
  return left ?? chosen;
}
