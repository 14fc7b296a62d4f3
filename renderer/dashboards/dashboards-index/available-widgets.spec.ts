import { expect, it } from 'vitest';
import type { ListedWidget } from '../dashboards.records';
import { isAvailable, withTypes } from './available-widgets';

const looks = { title: '', icon: '' };

it.each<[string, ListedWidget[], boolean[]]>([
  ['type_id', [{ ...looks, id: 9, type_id: 13 }], [true, false]],
  ['typeId', [{ ...looks, typeId: 13 }], [true, false]],
  ['a name that nobody knows', [looks], [true, true]],
  ['nothing, in an empty list', [], [true, true]],
])('knows what may be shown from a list that names a type %s', (_name, listed, expected) => {
  const available = withTypes(listed);
  expect([13, 9].map((type) => isAvailable(type, available))).toEqual(expected);
});
