import { signal, type WritableSignal } from '@angular/core';
import type { TypedName } from './select-value';

const left = new WeakMap<object, WritableSignal<readonly TypedName[]>>();

/**
 * Names that were still being looked for when their select went, by whose choice they are, such as a form's field. The select that
 * stands there next looks for them again.
 */
export function leftNames(owner: object): WritableSignal<readonly TypedName[]> {
  const names = left.get(owner) ?? signal<readonly TypedName[]>([]);
  left.set(owner, names);
  return names;
}
