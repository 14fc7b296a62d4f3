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
    if (await this.isAvailable()) {
      this.keysOfThisRun.delete(owner);
      return { protected: (await safeStorage.encryptStringAsync(key)).toString('base64') };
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

  private async isAvailable(): Promise<boolean> {
    // "basic_text" is the fallback that scrambles with a built-in password
    if (process.platform === 'linux' && safeStorage.getSelectedStorageBackend() === 'basic_text') return false;
    return safeStorage.isAsyncEncryptionAvailable();
  }
}
