import type { MessageBoxOptions } from 'electron';
import { basename } from 'node:path';
import { product } from '../bridge/product';

export interface DamagedFile {
  file: string;
  /** Where its content is kept; nothing when it could not be moved. */
  copy?: string | undefined;
}

type Tell = (files: DamagedFile[]) => void;

/** Those that could not be moved are found again with each read. */
const known = new Set<string>();
const waiting: DamagedFile[] = [];
let tell: Tell | undefined;

export function reportDamage(damage: DamagedFile): void {
  if (known.has(damage.file)) return;
  known.add(damage.file);
  if (tell) tell([damage]);
  else waiting.push(damage);
}

/** Settings are read long before there is a window: what was found until now comes together. */
export function onDamage(listener: Tell): void {
  tell = listener;
  if (waiting.length > 0) listener(waiting.splice(0));
}

export const damageMessage = (files: DamagedFile[]): MessageBoxOptions => ({
  type: 'warning',
  title: product.title,
  message: `Damaged settings: ${files.map(({ file }) => basename(file)).join(', ')}`,
  detail: [
    'They could not be read. The client goes on with its default settings, so you may have to sign in again.',
    ...files.map(({ file, copy }) => (copy ? `What was in the file is kept as ${copy}` : `The file is ${file}`)),
  ].join('\n\n'),
  buttons: ['OK'],
  noLink: true,
});
