import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join } from 'node:path';
import { strict } from './strict';

const method = 'aes-256-gcm';
const ivLength = 12;
const tagLength = 16;
/** As the real runtime marks what a keyring of the desktop protects. */
const mark = Buffer.from('v11');

/** The key lies outside the application's folder, readable by its user only: a copy of the folder alone opens nothing. */
const keyFile = () =>
  join(process.env['XDG_DATA_HOME'] || join(homedir(), '.local', 'share'), 'vantorix-standin', 'storage.key');

function storageKey(): Buffer {
  const file = keyFile();
  try {
    mkdirSync(dirname(file), { recursive: true, mode: 0o700 });
    writeFileSync(file, randomBytes(32).toString('base64'), { mode: 0o600, flag: 'wx' });
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
  }
  return createHash('sha256').update(readFileSync(file, 'utf8')).digest();
}

export function encrypt(text: string, key: Buffer): Buffer {
  const iv = randomBytes(ivLength);
  const cipher = createCipheriv(method, key, iv, { authTagLength: tagLength });
  const content = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
  return Buffer.concat([mark, iv, cipher.getAuthTag(), content]);
}

export function decrypt(marked: Buffer, key: Buffer): string {
  const encrypted = marked.subarray(mark.length);
  const iv = encrypted.subarray(0, ivLength);
  const decipher = createDecipheriv(method, key, iv, { authTagLength: tagLength });
  decipher.setAuthTag(encrypted.subarray(ivLength, ivLength + tagLength));
  return decipher.update(encrypted.subarray(ivLength + tagLength), undefined, 'utf8') + decipher.final('utf8');
}

export const safeStorage = strict(
  {
    isAsyncEncryptionAvailable: () => Promise.resolve(true),
    encryptStringAsync: async (text: string) => encrypt(text, storageKey()),
    decryptStringAsync: async (encrypted: Buffer) => ({
      result: decrypt(encrypted, storageKey()),
      shouldReEncrypt: false,
    }),
  },
  'safeStorage',
);
