// Measures in Chromium, until the change is painted: the list engine against the same list as a table made by hand, in
// turns, and the performance chart with a month of values.
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { prepare, root } from './prepare.mjs';

prepare();
const { findChromium, sandboxFlags } = await import('../standin/desktop/chromium.ts');
const { chromium } = await import('playwright');
const { bridgeScript } = await import('./bridge-script.mjs');
const { build } = await import('./build.mjs');
const { benchmarkAutoreports } = await import('./benchmark-autoreports.mjs');
const { benchmarkCorrelations } = await import('./benchmark-correlations.mjs');
const { benchmarkDashboards } = await import('./benchmark-dashboards.mjs');
const { benchmarkGeographicMap } = await import('./benchmark-geographic-map.mjs');
const { benchmarkMaps } = await import('./benchmark-maps.mjs');

/** How many times the hand-made table's time the list may take, until it is painted. */
const goals = {
  100: { newPage: 0.75, refresh: 0.4 },
  1000: { newPage: 0.12, refresh: 0.4 },
};
const rounds = { 100: 30, 1000: 8 };

/** The best one: whatever else the machine does only ever adds time. */
const best = (times) => Math.min(...times);

/** Milliseconds from the choice of "30 days" to the picture, one value a minute. */
const monthGoal = 500;

async function measureMonth(page, metric) {
  const chart = page.locator('#month');
  const select = (place) => chart.locator('vtx-select').nth(place);
  const option = (text) => page.locator('.vtx-options .vtx-option').filter({ hasText: text }).first();
  const choose = async (place, text) => {
    await select(place).click();
    await option(text).click();
    await page.waitForTimeout(300);
  };
  await choose(0, '3 hours');
  await choose(1, metric);
  await select(0).click();
  return option('30 days').evaluate(async (element) => {
    const start = performance.now();
    element.click();
    await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    return performance.now() - start;
  });
}

await build(['benchmark', 'server']);
const browser = await chromium.launch({
  executablePath: findChromium(),
  // Frames come as soon as they are drawn: waiting for the screen's next one would hide what the tables cost
  args: [...sandboxFlags(), '--allow-file-access-from-files', '--disable-frame-rate-limit', '--disable-gpu-vsync'],
});
try {
  const page = await browser.newPage({ viewport: { width: 1600, height: 900 } });
  page.on('pageerror', (error) => console.log(error.message));
  await page.addInitScript(await bridgeScript({ server: '', key: '', colourMode: 0 }));
  await page.goto(`${pathToFileURL(join(root, 'dist/benchmark/browser/index.html')).href}`);
  await page.waitForTimeout(500);
  await page.evaluate(() => (location.hash = '#/gallery/benchmark'));
  await page.waitForFunction(() => 'runBenchmark' in window);
  for (const rows of [1000, 100]) {
    const result = await page.evaluate(([count, times]) => window.runBenchmark(count, times), [rows, rounds[rows]]);
    for (const [step, times] of Object.entries(result)) {
      const [list, byHand] = ['list', 'byHand'].map((name) => best(times.map((time) => time[name])));
      const ratio = list / byHand;
      const name = step === 'newPage' ? 'new page' : 'refresh, a tenth changed';
      const goal = goals[rows][step];
      const verdict = ratio <= goal ? 'reached' : 'MISSED';
      console.log(
        `${rows} rows, ${name}, until painted: ${list.toFixed(0)} ms, by hand ${byHand.toFixed(0)} ms, x ${ratio.toFixed(2)} (goal ${goal}: ${verdict})`,
      );
    }
  }
  await page.evaluate(() => (location.hash = '#/gallery/charts'));
  for (const metric of ['order O<W<C', 'order C<W<O<W<C', 'order O<W<C<W<O', 'order W<O']) {
    // The first time, the sample values are made; the second time, they are there like an answer
    await measureMonth(page, metric);
    const time = await measureMonth(page, metric);
    const verdict = time <= monthGoal ? 'reached' : 'MISSED';
    console.log(`chart of 43,200 values, ${metric}: ${time.toFixed(0)} ms (goal ${monthGoal}: ${verdict})`);
  }
} finally {
  await browser.close();
}
await benchmarkDashboards();
await benchmarkAutoreports();
await benchmarkGeographicMap();
await benchmarkMaps();
await benchmarkCorrelations();
