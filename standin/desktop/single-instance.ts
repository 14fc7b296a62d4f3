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
const socket = require('node:net').connect(process.argv[1], () => socket.end(process.argv[2]));
socket.on('error', () => process.exit(1));
`;

function addressFor(userData: string): string {
  const name = `vantorix-desktop-${createHash('sha256').update(userData).digest('hex').slice(0, 24)}`;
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
  if (process.platform !== 'win32') rmSync(address, { force: true });
  const server: Server = createServer((socket) => {
    let text = '';
    socket.setEncoding('utf8').on('data', (part: string) => (text += part));
    socket.on('end', () => onSecondStart(JSON.parse(text) as SecondStart));
    socket.on('error', () => undefined);
  });
  server.listen(address).unref();
  process.once('exit', () => rmSync(address, { force: true }));
  return true;
}
