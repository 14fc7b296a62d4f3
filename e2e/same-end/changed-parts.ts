import { isInOrder } from './expected';

type Parts = Record<string, string>;

const idOf = (value: unknown): number | undefined =>
  typeof value === 'number' ? value : typeof value === 'object' ? (value as { id?: number } | null)?.id : undefined;

/** The entries of a list by their ids, where their order says nothing. */
function membersOf(value: object, name: string): [string, unknown][] {
  const ids = Array.isArray(value) ? (value as unknown[]).map(idOf) : [];
  const isSet = ids.length > 0 && ids.every((id) => id !== undefined) && new Set(ids).size === ids.length;
  if (!isSet || isInOrder(name)) return Object.entries(value);
  return (value as unknown[]).map((member, place) => [`#${ids[place]}`, member]);
}

function partsOf(value: unknown, name: string): Parts {
  if (typeof value !== 'object' || value === null) return { [name]: JSON.stringify(value) };
  const members = membersOf(value, name);
  if (members.length === 0) return { [name]: JSON.stringify(value) };
  return Object.assign({}, ...members.map(([key, member]) => partsOf(member, `${name} › ${key}`))) as Parts;
}

function read(text: string | undefined, name: string): Parts {
  if (text === undefined) return {};
  try {
    return partsOf(JSON.parse(text), name);
  } catch {
    return { [name]: text };
  }
}

/** Of two texts of a record only what differs, each value by its way through the record. */
export function changedParts(name: string, before: string | undefined, now: string | undefined): Parts {
  if (now === undefined) return { [name]: 'gone' };
  const former = read(before, name);
  const present = read(now, name);
  const names = [...new Set([...Object.keys(former), ...Object.keys(present)])];
  return Object.fromEntries(
    names.flatMap((part) => (former[part] === present[part] ? [] : [[part, present[part] ?? 'gone']])),
  );
}
