import { mkdirSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

const stampOf = (path) => {
  const status = statSync(path, { throwIfNoEntry: false });
  return status ? `${status.mtimeMs} ${status.size}` : '';
};

/** What tells whether files have changed. */
export const stampsOf = (paths) => Object.fromEntries(paths.map((path) => [path, stampOf(path)]));
export const areUnchanged = (stamps) => Object.entries(stamps).every(([path, stamp]) => stampOf(path) === stamp);

/** Others may be reading the file. */
export function writeInOneStep(path, contents, options) {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(`${path}.${process.pid}`, contents, options);
  renameSync(`${path}.${process.pid}`, path);
}
