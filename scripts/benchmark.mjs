// Measures the list engine in Chromium against the same list as a table made by hand, in one run.
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { prepare, root } from './prepare.mjs';

prepare();
const { findChromium, sandboxFlags } = await import('../standin/desktop/chromium.ts');
const { chromium } = await import('playwright');
const { bridgeScript } = await import('./bridge-script.mjs');
const { build } = await import('./build.mjs');

/** How many times the hand-made table's time the list may take. */
const goals = {
  100: { newPage: 0.35, refresh: 1.3 },
  1000: { newPage: 0.5, refresh: 1.3 },
};

await build(['benchmark']);
const browser = await chromium.launch({
  executablePath: findChromium(),
  args: [...sandboxFlags(), '--allow-file-access-from-files'],
});
try {
  const page = await browser.newPage({ viewport: { width: 1600, height: 900 } });
  page.on('pageerror', (error) => console.log(error.message));
  await page.addInitScript(await bridgeScript({ server: '', key: '', colourMode: 0 }));
  await page.goto(`${pathToFileURL(join(root, 'dist/benchmark/browser/index.html')).href}`);
  await page.waitForTimeout(500);
  await page.evaluate(() => (location.hash = '#/gallery/benchmark'));
  await page.waitForFunction(() => 'runBenchmark' in window);
  for (const rows of [100, 1000]) {
    const result = await page.evaluate((count) => window.runBenchmark(count), rows);
    for (const step of ['newPage', 'refresh']) {
      const { list, byHand } = result[step];
      const ratio = list / byHand;
      const goal = goals[rows][step];
      const name = step === 'newPage' ? 'new page' : 'refresh, a tenth changed';
      const verdict = ratio <= goal ? 'reached' : 'MISSED';
      console.log(
        `${rows} rows, ${name}: ${list.toFixed(1)} ms, by hand ${byHand.toFixed(1)} ms, x ${ratio.toFixed(2)} (goal ${goal}: ${verdict})`,
      );
    }
  }
} finally {
  await browser.close();
}
