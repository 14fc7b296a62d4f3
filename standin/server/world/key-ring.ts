/*
 * Holds API keys in memory, each bound to a user object, and finds the user of a request by
 * comparing its whole header with prefix and key.
 */
import { randomBytes } from 'node:crypto';
import type { User } from './records';

export interface ApiKey {
  id: number;
  user: User;
  key: string;
  description: string;
  lastUse: number | undefined;
}

const prefix = 'X-VTX-API ';

/** The users' API keys: whoever holds one is that user, until it is deleted. */
export class KeyRing {
  private keys: ApiKey[] = [];

  static newKey(): string {
    return randomBytes(32).toString('hex');
  }

  add(user: User, key: string, description: string): ApiKey {
    // The id is one above the highest in use, so an empty ring starts at 1, and 1 and 3 give 4.
    const entry = {
      id: Math.max(0, ...this.keys.map((item) => item.id)) + 1,
      user,
      key,
      description,
      lastUse: undefined,
    };
    this.keys.push(entry);
    return entry;
  }

  of(user: User): ApiKey[] {
    // Compares by identity, so a copy of the user finds no keys.
    return this.keys.filter((item) => item.user === user);
  }

  remove(entry: ApiKey): void {
    this.keys = this.keys.filter((item) => item !== entry);
  }

  /** The user whom an Authorization header names. */
  userOf(authorization: string | undefined, now: number): User | undefined {
    // A missing header matches no entry, since prefix and key always make a text.
    const entry = this.keys.find((item) => authorization === prefix + item.key);
    if (entry) entry.lastUse = now;
    return entry?.user;
  }
}
