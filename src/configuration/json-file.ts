import { closeSync, fsyncSync, mkdirSync, openSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { JsonRecord } from '../bridge/records';
import { isRecord } from './key-path';

/** The object in the file; an empty one when there is no file yet. A file that holds anything else is set aside. */
export function readJsonFile(file: string): JsonRecord {
  let text: string;
  try {
    text = readFileSync(file, 'utf8');
  } catch (error) {
    // Any other failure must not look like an empty store: the next write would erase what can't be read now
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return {};
    throw error;
  }
  try {
    const content: unknown = JSON.parse(text);
    if (isRecord(content)) return content;
  } catch {
    // falls through to the same treatment as JSON that is no object
  }
  const aside = `${file}.broken-${Date.now()}`;
  renameSync(file, aside);
  console.error(`The settings file ${file} can't be read as JSON. It was kept as ${aside}; going on with defaults.`);
  return {};
}

/** Replaces the file in one step, so that a crash leaves either the old or the new content. */
export function writeJsonFile(file: string, content: object): void {
  mkdirSync(dirname(file), { recursive: true });
  const draft = `${file}.${process.pid}.tmp`;
  try {
    const handle = openSync(draft, 'w', 0o600);
    try {
      // Writes everything or throws, where writeSync may stop half-way on a full disk and call that a success
      writeFileSync(handle, `${JSON.stringify(content, null, 2)}\n`);
      fsyncSync(handle);
    } finally {
      closeSync(handle);
    }
    renameSync(draft, file);
  } catch (error) {
    rmSync(draft, { force: true });
    throw error;
  }
}
