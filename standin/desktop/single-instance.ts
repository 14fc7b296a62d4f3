import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { rmSync } from 'node:fs';
import { createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

export interface SecondStart {
  parameters: string[];
  folder: string;
}

const messenger = `
const socket = require('node:net').connect(process.argv[1].replace(/^@/, '\\0'), () => socket.end(process.argv[2]));
socket.on('error', () => process.exit(1));
`;

/** On Linux a name without a file ("@…"), which goes with its process however that ends. */
function addressFor(userData: string): string {
  const name = `vantorix-desktop-${createHash('sha256').update(userData).digest('hex').slice(0, 24)}`;
  if (process.platform === 'linux') return `@${name}`;
  return process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : join(tmpdir(), name);
}

/**
 * One application for each user data folder. The question must be answered at once, which a socket can't do,
 * so a short helper process tells a running application of this start. False when there is one.
 */
export function takeInstanceLock(userData: string, onSecondStart: (start: SecondStart) => void): boolean {
  const address = addressFor(userData);
  const start: SecondStart = { parameters: process.argv, folder: process.cwd() };
  const told = spawnSync(process.execPath, ['-e', messenger, address, JSON.stringify(start)], { stdio: 'ignore' });
  if (told.status === 0) return false;
  if (process.platform === 'darwin') rmSync(address, { force: true });
  const server: Server = createServer((socket) => {
    let text = '';
    socket.setEncoding('utf8').on('data', (part: string) => (text += part));
    socket.on('end', () => {
      try {
        onSecondStart(JSON.parse(text) as SecondStart);
      } catch (error) {
        // anybody on this machine can write here
        console.error(`Not understood as a second start: ${String(error)}`);
      }
    });
    socket.on('error', () => undefined);
  });
  server.listen(address.replace(/^@/, '\0')).unref();
  return true;
}
