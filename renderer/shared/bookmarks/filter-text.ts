/** The name under which a list's address carries a shared filter. */
export const filterParameter = 'filterBookmark';

/** A stored filter as the JSON text that list screens read; nothing when it is broken. */
export function filterText(filter: unknown): string | undefined {
  let record = filter;
  if (typeof filter === 'string') {
    try {
      record = JSON.parse(filter);
    } catch {
      return undefined;
    }
  }
  return typeof record === 'object' && record !== null ? JSON.stringify(record) : undefined;
}

const byteToText = (bytes: Uint8Array): string => Array.from(bytes, (byte) => String.fromCharCode(byte)).join('');

/**
 * The address that opens a list with a filter. Written into a note, a message or documentation it is a working link:
 * links there hold only a few kinds of characters, so the filter is packed into letters.
 */
export function sharedAddress(screen: string, filter: unknown): string {
  const packed = btoa(byteToText(new TextEncoder().encode(filterText(filter) ?? '')));
  const letters = packed.replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, '');
  return `${screen.replace(/[?#].*$/, '')}?${filterParameter}=${letters}`;
}

/** The filter text that an address carries; nothing when somebody has cut or changed it. */
export function filterFromAddress(letters: string): string | undefined {
  try {
    const packed = atob(letters.replace(/-/g, '+').replace(/_/g, '/'));
    return filterText(new TextDecoder().decode(Uint8Array.from(packed, (character) => character.charCodeAt(0))));
  } catch {
    return undefined;
  }
}
