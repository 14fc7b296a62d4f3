import { existsSync } from 'node:fs';
import { platform } from 'node:process';

/** The browser itself, not a distribution's start script, which would add flags of its own. */
const places: Partial<Record<NodeJS.Platform, string[]>> = {
  linux: [
    '/usr/lib/chromium/chromium',
    '/usr/lib/chromium-browser/chromium-browser',
    '/usr/lib64/chromium-browser/chromium-browser',
    '/opt/google/chrome/chrome',
    '/snap/bin/chromium',
    '/usr/bin/chromium',
  ],
  darwin: [
    '/Applications/Chromium.app/Contents/MacOS/Chromium',
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  ],
  win32: [
    'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
    'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
  ],
};

/** The installed Chromium, or nothing. `VANTORIX_CHROMIUM` names another one. */
export function findChromium(): string | undefined {
  const named = process.env['VANTORIX_CHROMIUM'];
  if (named) return named;
  return (places[platform] ?? []).find((path) => existsSync(path));
}

/** Chromium refuses its sandbox to the administrator. */
export const sandboxFlags = (): string[] => (process.getuid?.() === 0 ? ['--no-sandbox'] : []);
