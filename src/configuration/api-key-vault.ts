import { safeStorage } from 'electron';
import type { JsonValue } from '../bridge/records';
import { isRecord } from './key-path';

/** How a protected key stands in a store file. A plain text there was written before keys were protected. */
export interface ProtectedKey {
  [key: string]: JsonValue;
  protected: string;
}

/**
 * Keeps API keys in the desktop's protected storage. Where the desktop has none, a key stays in memory
 * for this run, and the next start asks for it again.
 */
export class ApiKeyVault {
  private readonly keysOfThisRun = new Map<string, string>();

  /** The form for the store file; nothing when the key must not be written. */
  async protect(owner: string, key: string): Promise<ProtectedKey | undefined> {
    const encrypted = await this.encrypt(key);
    if (encrypted && !isOnlyScrambled(encrypted, process.platform)) {
      this.keysOfThisRun.delete(owner);
      return { protected: encrypted.toString('base64') };
    }
    if (!this.keysOfThisRun.has(owner)) {
      console.error('This desktop has no protected storage: the API key is kept for this run only.');
    }
    this.keysOfThisRun.set(owner, key);
    return undefined;
  }

  async reveal(owner: string, stored: JsonValue | undefined): Promise<string | undefined> {
    if (typeof stored === 'string') return stored;
    if (!isRecord(stored) || typeof stored['protected'] !== 'string') return this.keysOfThisRun.get(owner);
    try {
      return (await safeStorage.decryptStringAsync(Buffer.from(stored['protected'], 'base64'))).result;
    } catch (error) {
      console.error(`The stored API key can't be read from the protected storage: ${String(error)}`);
      return undefined;
    }
  }

  forget(owner: string): void {
    this.keysOfThisRun.delete(owner);
  }

  private async encrypt(key: string): Promise<Buffer | undefined> {
    try {
      return (await safeStorage.isAsyncEncryptionAvailable()) ? await safeStorage.encryptStringAsync(key) : undefined;
    } catch (error) {
      // A keyring that its user didn't unlock
      console.error(`The protected storage refused the API key: ${String(error)}`);
      return undefined;
    }
  }
}

/**
 * Without a keyring the browser on Linux falls back to a password that is built into it, and marks what it made with
 * that. Only the result tells: the names of the desktops' keyrings are not all known to it.
 */
export const isOnlyScrambled = (encrypted: Buffer, platform: NodeJS.Platform): boolean =>
  platform === 'linux' && encrypted.subarray(0, 3).toString('latin1') === 'v10';
