import type { Identified } from '../world/records';
import { plain, type Call } from './call';

export interface UsedBy {
  module: string;
  /** Names the page that shows the users, such as "ContactsUsedBy". */
  state: string;
  message: string;
  id?: number;
}

/** Written as a method, so that collections of different items fit into one table. */
type Reader<Item, Result> = { read(item: Item, call: Call): Result }['read'];

/**
 * One kind of object of the server. Only `path`, `rows` and `items` are needed; the rules of `actions.ts`
 * make all usual answers of the controller from it. `Row` names the record that the front end reads in a list.
 */
export interface Collection<Item extends Identified = Identified, Row extends object = object> {
  /** Controller with its module: "contacts", "map_module/maps". */
  path: string;
  /** Key of the rows in a list: "all_contacts". */
  rows: string;
  items: Item[];
  /** Name of the server's model, "Contact"; it wraps the record in forms. */
  model?: string;
  /** Key of the one record in the answers of `edit` and `view`; the model with a small first letter by default. */
  record?: string;
  /** What a list shows of an item; the item itself by default. */
  row?(item: Item, call: Call): Row;
  /** The record that a form edits; the item itself by default. */
  form?(item: Item, call: Call): object;
  /** Further members of the answer of `edit` and `view`, and of `index`. */
  formExtras?(item: Item, call: Call): object;
  listExtras?(call: Call): object;
  /** What a form for new items starts with. */
  addExtras?(call: Call): object;
  /** Further members of the answer to a saved form. */
  savedExtras?(item: Item, call: Call): object;
  /** The whole answer of GET `copy`, where it isn't just the records. */
  copies?(call: Call): object;
  /** The text of the item in option lists and confirmations; its `name` by default. */
  label?(item: Item): string;
  /** Which items an option list offers; all by default. */
  options?(item: Item): boolean;
  /** Values to filter and sort by where a row doesn't hold them in a comparable form: "Hosts.id", "current_state". */
  fields?: Record<string, Reader<Item, unknown>>;
  /** Moment of the item in seconds, compared with `filter[from]` and `filter[to]`. */
  time?(item: Item): number;
  /** Fields that a form must fill in: "name", "container.parent_id". */
  required?: string[];
  /** Fields whose value may occur only once. */
  unique?: string[];
  /** Completes a new item; what the form sent is in it already. */
  create?(item: Item, call: Call): Item;
  /** Writes a sent record into the item; a plain take-over by default. */
  update?(item: Item, record: Record<string, unknown>, call: Call): void;
  /** Gives a copy what its source has beside its record. */
  copied?(copy: Item, source: Item): void;
  /** Runs after an item was deleted. */
  removed?(item: Item, call: Call): void;
  /** What keeps the item from being deleted. */
  usedBy?(item: Item, call: Call): UsedBy[];
  /** `objects` of the used-by page: a list for each kind of user. */
  users?(item: Item, call: Call): Record<string, object[]>;
  /** Further actions that answer like `index`, with the items that each one shows. */
  lists?: Record<string, Reader<Item, boolean>>;
}

/** All collections of one server, found by controller or by the name that an option list asks for. */
export class Collections {
  private readonly byPath = new Map<string, Collection>();
  private readonly byName = new Map<string, Collection>();

  add(collection: Collection): void {
    this.byPath.set(plain(collection.path), collection);
    const name = plain(collection.path.split('/').at(-1) ?? collection.path);
    if (!this.byName.has(name)) this.byName.set(name, collection);
  }

  at(path: string): Collection | undefined {
    return this.byPath.get(plain(path));
  }

  named(name: string): Collection | undefined {
    return this.byName.get(plain(name));
  }

  /** The collection of a controller that must be there, typed as its owner declared it. */
  get<Item extends Identified>(path: string): Collection<Item> {
    const collection = this.at(path);
    if (!collection) throw new Error(`No collection ${path}`);
    return collection as unknown as Collection<Item>;
  }

  all(): Collection[] {
    return [...this.byPath.values()];
  }
}
