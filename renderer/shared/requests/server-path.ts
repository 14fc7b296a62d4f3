export type ObjectId = number | string;

const number = /^\d+$/;
const uuid = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/i;

export const isUuid = (text: string): boolean => uuid.test(text);

export function isObjectId(value: unknown): value is ObjectId {
  if (typeof value === 'number') return Number.isSafeInteger(value) && value >= 0;
  return typeof value === 'string' && (number.test(value) || uuid.test(value));
}

/**
 * Fills the ids into a path such as "/hosts/edit/:id.json". Ids can come from an address that somebody typed or sent:
 * with anything but numbers and UUIDs there is no path, and the request layer sends nothing.
 */
export function serverPath(form: string, ...ids: unknown[]): string | null {
  let next = 0;
  let valid = true;
  const path = form.replace(/:[a-z]\w*/gi, () => {
    const value = ids[next++];
    valid &&= isObjectId(value);
    return String(value);
  });
  return valid ? path : null;
}

/**
 * Fills a word into a path such as "/importers/load/:key.json", such as the kind of a source. The server has named it, but
 * it must not lead to another address all the same.
 */
export function serverPathOfKey(form: string, key: unknown): string | null {
  if (typeof key !== 'string' || /^\.*$/.test(key)) return null;
  return form.replace(':key', () => encodeURIComponent(key));
}
