import { Component, type Type } from '@angular/core';
import { onTestFinished } from 'vitest';

type Definition = Record<string, unknown>;

/** Whatever a component's template decides on; the rest belongs to its class. */
const drawing = [
  'template',
  'consts',
  'decls',
  'vars',
  'ngContentSelectors',
  'dependencies',
  'directiveDefs',
  'pipeDefs',
];

const definitionOf = (component: unknown): Definition => (component as { ɵcmp: Definition }).ɵcmp;

/**
 * For one test a component has this template in place of its own, wherever it stands. The override of `TestBed` makes a new definition
 * for that: a component around it that was drawn before doesn't get it, and one that is drawn with it keeps it for all later tests.
 */
export function replaceTemplate(component: Type<unknown>, template = '', imports: readonly Type<unknown>[] = []): void {
  const definition = definitionOf(component);
  const before = { ...definition };
  const replacement = definitionOf(Component({ template, imports: [...imports] })(class Replacement {}));
  for (const part of drawing) definition[part] = replacement[part];
  definition['tView'] = null;
  onTestFinished(() => void Object.assign(definition, before));
}
