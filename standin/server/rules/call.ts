import type { User } from '../world/records';
import type { World } from '../world/world';
import type { Collections } from './collection';

/** One request as an answer sees it. */
export interface Call {
  method: string;
  /** Path without the file ending: "/map_module/maps/edit/7". */
  path: string;
  /** The file ending of the path: "json", or the kind of file that is wanted. */
  ending: string;
  /** What stands in the path after controller and action. */
  ids: string[];
  query: URLSearchParams;
  /** The JSON body; an empty record when there was none. */
  body: Body;
  user: User;
  world: World;
  collections: Collections;
  /** Remarks for the request log, such as a filter that no row knows. */
  notes: string[];
}

export type Body = Record<string, unknown>;

/** A function per path; it returns the JSON answer, a `FileAnswer`, or throws a `Refusal`. */
export type Answers = Record<string, (call: Call) => unknown>;

export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: object = {},
  ) {
    super(`Refused with ${status}`);
  }
}

export class FileAnswer {
  constructor(
    readonly type: string,
    readonly content: string | Buffer,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** Names are the same whatever their case, "-" and "_". */
export const plain = (name: string): string => name.toLowerCase().replace(/[-_]/g, '');

export const isRecord = (value: unknown): value is Body =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The number that a path names first, or the query's `id`. */
export function idOf(call: Call): number {
  const text = call.ids[0] ?? call.query.get('id') ?? '';
  return Number(text);
}

export function found<Item>(item: Item | undefined): Item {
  if (item === undefined) throw new Refusal(404, { message: 'Not found' });
  return item;
}

/** Forms send their record bare or under the model's name. */
export function recordIn(body: Body, model: string): Body {
  const keys = Object.keys(body);
  const key = keys.find((candidate) => plain(candidate) === plain(model)) ?? (keys.length === 1 ? keys[0] : undefined);
  const wrapped = key === undefined ? undefined : body[key];
  return isRecord(wrapped) && !('_ids' in wrapped) ? wrapped : body;
}

export const numbersIn = (value: unknown): number[] =>
  (Array.isArray(value) ? value : value === undefined || value === null || value === '' ? [] : [value])
    .map(Number)
    .filter((item) => !Number.isNaN(item));

export const textIn = (record: Body, key: string): string => {
  const value = record[key];
  return typeof value === 'string' ? value : typeof value === 'number' ? String(value) : '';
};
