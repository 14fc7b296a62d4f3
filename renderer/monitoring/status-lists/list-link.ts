import { sharedAddress } from '../../shared/bookmarks/filter-text';
import type { FilterValues } from '../../shared/lists';
import type { ObjectKind } from '../states';
import { Box, bookmarkOf, emptyFilter, FilterPart, StatusFilterSchema } from './status-filter';

const listOf = (value: unknown): readonly (string | number)[] => (Array.isArray(value) ? value : []);
const restricts = (value: unknown): boolean => (Array.isArray(value) ? value.length > 0 : Boolean(value));

/** The parameters that `fromAddress` reads back; nothing where the address has no word for a value. */
function parametersOf(part: FilterPart, value: unknown): [string, string][] | undefined {
  if (!restricts(value)) return [];
  const name = [part.address ?? []].flat().at(-1);
  if (part.kind !== 'boxes') {
    return name === undefined ? undefined : [value].flat().map((single) => [name, String(single)]);
  }
  const ticked = part.boxes.filter((box) => listOf(value).includes(box.name));
  if (name !== undefined) return ticked.map((box) => [name, String(part.boxes.indexOf(box))]);
  const names = ticked.map((box: Box) => box.address as string | undefined);
  return names.includes(undefined) ? undefined : names.map((box) => [box!, 'true']);
}

/**
 * The address that opens a status list with this filter. Numbers on charts and widgets lead there, so it has to show
 * exactly what they count: what an address can't say in words travels as a shared filter.
 */
export function listLink(schema: StatusFilterSchema, values: FilterValues): string {
  const parameters = schema.parts.map((part) => parametersOf(part, values[part.key]));
  const list = schema.kind.routes.index;
  if (parameters.includes(undefined)) {
    return sharedAddress(list, bookmarkOf(schema, { ...emptyFilter(schema), ...values }));
  }
  const query = new URLSearchParams(parameters.flatMap((pairs) => pairs!)).toString();
  return query ? `${list}?${query}` : list;
}

/** The same for chosen objects alone: ids need no escaping, and a number can stand for tens of thousands of them. */
export const linkToObjects = ({ routes }: ObjectKind, ids: readonly number[]): string =>
  `${routes.index}?id=${ids.join('&id=')}`;
