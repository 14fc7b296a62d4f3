// Starts the stand-in server as a process of its own and tells where it listens.
import { spawn } from 'node:child_process';
import { createInterface } from 'node:readline';
import { join } from 'node:path';
import { nodeBinary, root } from './prepare.mjs';

/** Answers what the server says of itself (its address and keys) and a function that ends it. */
export function startStandinServer(parameters = []) {
  return new Promise((resolve, reject) => {
    const child = spawn(nodeBinary, [join(root, 'dist/standin/server.mjs'), '--port', '0', '--tied', ...parameters], {
      stdio: ['pipe', 'pipe', 'inherit'],
    });
    const stop = () => child.kill();
    process.once('exit', stop);
    child.once('exit', (code) => reject(new Error(`The stand-in server ended at once (exit code ${code})`)));
    createInterface({ input: child.stdout }).once('line', (line) => {
      try {
        resolve({ ...JSON.parse(line), stop });
      } catch {
        stop();
        reject(new Error(`The stand-in server did not tell its address but wrote: ${line}`));
      }
    });
  });
}
