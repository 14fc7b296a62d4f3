import { spawn } from 'node:child_process';
import { dirname } from 'node:path';
import { strict } from './strict';

/** Under test nothing leaves the application: what it would have opened is kept here. */
let recorded: string[] | undefined;
export const recordOpened = () => (recorded = []);

const openers: Partial<Record<NodeJS.Platform, string>> = { linux: 'xdg-open', darwin: 'open', win32: 'explorer.exe' };

function open(target: string): Promise<void> {
  if (recorded) return Promise.resolve(void recorded.push(target));
  const opener = openers[process.platform];
  if (!opener) return Promise.reject(new Error(`Nothing known opens ${target} on ${process.platform}`));
  return new Promise((resolve, reject) => {
    const child = spawn(opener, [target], { detached: true, stdio: 'ignore' });
    child.once('error', reject);
    child.once('spawn', () => {
      child.unref();
      resolve();
    });
  });
}

export const shell = strict(
  {
    openExternal: (url: string) => open(url),
    /** Answers the failure as text, as the real one does. */
    openPath: (path: string) =>
      open(path).then(
        () => '',
        (error: unknown) => String(error),
      ),
    showItemInFolder: (path: string) =>
      void open(dirname(path)).catch((error: unknown) => console.error(String(error))),
  },
  'shell',
);
