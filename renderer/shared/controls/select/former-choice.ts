import { isChosen } from './select-rules';

/** As one text: the same ids come once as numbers and once as texts, and options have an order of their own. */
const textOf = (choice: unknown): string =>
  Array.isArray(choice) ? JSON.stringify(choice.map(String).sort()) : isChosen(choice) ? String(choice) : '';

export const isSameChoice = (one: unknown, other: unknown): boolean => textOf(one) === textOf(other);

interface FormerChoice {
  choice: unknown;
  left: unknown;
}

/** By the form's fields: in a list of rows a select can stand for another row's field by now. */
const known = new WeakMap<object, FormerChoice>();

/**
 * What to look for among new options: another container can have left only a part of what was chosen. Whoever goes back to
 * the former one finds it again, unless something else was chosen meanwhile.
 */
export function wantedChoice(bound: unknown, field: object | undefined): unknown {
  const former = field && known.get(field);
  return former && isSameChoice(bound, former.left) ? former.choice : bound;
}

/** New options have left this much of it. */
export function keepFormerChoice(choice: unknown, left: unknown, field: object): void {
  if (isSameChoice(choice, left)) known.delete(field);
  else known.set(field, { choice, left });
}

export const forgetFormerChoice = (field: object | undefined): void => void (field && known.delete(field));
