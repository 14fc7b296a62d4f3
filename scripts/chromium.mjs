// Chromium carries the windows where the desktop runtime's own binary is missing, and the end-to-end tests.
import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { findChromium } from '../standin/desktop/chromium.ts';

const run = (command, parameters) =>
  new Promise((resolve) => {
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    const child = spawn(command, parameters, { env, stdio: ['ignore', 'ignore', 'inherit'] });
    child.once('error', () => resolve(false));
    child.once('exit', (code) => resolve(code === 0));
  });

/** Installs Chromium where that is possible without asking; throws one sentence that says what to install otherwise. */
export async function ensureChromium() {
  if (findChromium()) return;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium (apt-get) …');
    await run('apt-get', ['update', '-qq']);
    await run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'chromium']);
    if (findChromium()) return;
  }
  throw new Error('No Chromium found: please install it (on Debian: apt install chromium) and start again.');
}
