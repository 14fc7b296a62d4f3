import { existsSync, readFileSync, watch } from 'node:fs';
import { join } from 'node:path';
import { root } from '../prepare.mjs';

/** Loads the client's page again, where it is. */
async function reload(userData) {
  const portFile = join(userData, 'browser/DevToolsActivePort');
  if (!existsSync(portFile)) return;
  const { chromium } = await import('playwright');
  const [port] = readFileSync(portFile, 'utf8').split('\n');
  // a guest that leaves the client's own way with dialogs and downloads alone
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`, { noDefaults: true });
  const pages = browser.contexts().flatMap((context) => context.pages());
  await pages.find((page) => page.url().includes('renderer/browser'))?.reload();
  await browser.close();
}

/** Shows each change of the front end in the running client. */
export function showChanges(frontEnd, userData) {
  let waiting;
  const update = async () => {
    const started = Date.now();
    try {
      if (!(await frontEnd.update())) return;
      await reload(userData);
      console.log(`The window shows the change after ${((Date.now() - started) / 1000).toFixed(1)} s`);
    } catch (failure) {
      console.error(failure.message);
    }
  };
  const wait = () => {
    clearTimeout(waiting);
    // editors write a file in several steps
    waiting = setTimeout(() => void update(), 100);
  };
  for (const folder of ['renderer', 'src/bridge']) watch(join(root, folder), { recursive: true }, wait);
}
