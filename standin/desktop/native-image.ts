import { readFileSync } from 'node:fs';
import { strict } from './strict';

/** How whole pictures begin and end. */
const kinds = [
  { start: '89504e470d0a1a0a', end: '49454e44ae426082' },
  { start: 'ffd8ff', end: 'ffd9' },
  { start: '00000100', end: '' },
];

function isPicture(path: string): boolean {
  try {
    const content = readFileSync(path).toString('hex');
    return kinds.some(({ start, end }) => content.startsWith(start) && content.endsWith(end));
  } catch {
    return false;
  }
}

export const nativeImage = strict(
  { createFromPath: (path: string) => strict({ isEmpty: () => !isPicture(path) }, 'NativeImage') },
  'nativeImage',
);
