// The whole front end in Chromium against the stand-in server, for benchmarks of its pages. They count the processor's
// time, which little else on the machine changes, or the time until a picture is painted, which needs a calm machine.
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from 'playwright';
import { findChromium, sandboxFlags } from '../standin/desktop/chromium.ts';
import { bridgeScript } from './bridge-script.mjs';
import { root } from './prepare.mjs';
import { startStandinServer } from './standin-server.mjs';

/**
 * Runs in the page: `settled` ends when an action has led to its last change of the page, with the milliseconds until that
 * was painted.
 */
function offerSettled() {
  window.settled = (action) =>
    new Promise((done) => {
      const start = performance.now();
      let silence;
      const observer = new MutationObserver(() => {
        clearTimeout(silence);
        requestAnimationFrame(() =>
          setTimeout(() => {
            const painted = performance.now() - start;
            clearTimeout(silence);
            silence = setTimeout(() => (observer.disconnect(), done(painted)), 300);
          }),
        );
      });
      observer.observe(document.body, { childList: true, characterData: true, subtree: true });
      action();
    });
}

/**
 * Runs in the page, which asks by XMLHttpRequest: with `answerInPage` a function answers in the server's place, so that only
 * the page's own work counts. What it answers with `undefined` goes to the server. `askInPage` asks the same way.
 */
function offerAnswers() {
  const { open, send } = XMLHttpRequest.prototype;
  window.answerInPage = (answerTo) => {
    XMLHttpRequest.prototype.open = function (method, address, ...more) {
      this.address = new URL(address, location.href);
      open.call(this, method, address, ...more);
    };
    XMLHttpRequest.prototype.send = async function (body) {
      const answer = answerTo(this.address, body, this);
      if (answer === undefined) return send.call(this, body);
      const text = JSON.stringify(await answer);
      open.call(this, 'GET', URL.createObjectURL(new Blob([text])));
      send.call(this);
    };
  };
  window.askInPage = (address, body) =>
    new Promise((done) => {
      const request = new XMLHttpRequest();
      request.open(body ? 'POST' : 'GET', address);
      request.onload = () => done(JSON.parse(request.response));
      request.send(body && JSON.stringify(body));
    });
}

/** The page's longest task while an action runs, in milliseconds of the processor; 0 where none is worth a mention. */
export async function longestTask(page, action) {
  const browser = page.context().browser();
  await browser.startTracing(page, { categories: ['toplevel', 'disabled-by-default-devtools.timeline'] });
  await action();
  const { traceEvents } = JSON.parse(String(await browser.stopTracing()));
  const threads = traceEvents.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain');
  const isOfPage = ({ pid, tid }) => threads.some((thread) => thread.pid === pid && thread.tid === tid);
  const tasks = traceEvents.filter((event) => event.name === 'RunTask' && isOfPage(event));
  return Math.max(0, ...tasks.map(({ tdur = 0 }) => tdur / 1000));
}

/** How much of one core a page at rest takes, with the drawing that goes on outside its own thread; in per cent. */
export async function shareAtRest(page, seconds) {
  const session = await page.context().browser().newBrowserCDPSession();
  const timeSoFar = async () => {
    const { processInfo } = await session.send('SystemInfo.getProcessInfo');
    const drawing = processInfo.filter(({ type }) => type === 'renderer' || type === 'GPU');
    return drawing.reduce((sum, { cpuTime }) => sum + cpuTime, 0);
  };
  const before = await timeSoFar();
  await page.waitForTimeout(seconds * 1000);
  return (((await timeSoFar()) - before) / seconds) * 100;
}

export const verdict = (isReached) => (isReached ? 'reached' : 'MISSED');

/**
 * Opens the signed-in front end, with a function that runs in the page before its own scripts, and hands over the page
 * and `workOf`: the milliseconds of work that an action causes there.
 */
export async function withBenchmarkPage(prepare, parameter, measure) {
  const standin = await startStandinServer();
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: [...sandboxFlags(), '--disable-web-security', '--allow-file-access-from-files'],
  });
  try {
    // the page's policy would refuse the answers that are made in it
    const page = await browser.newPage({ viewport: { width: 1600, height: 900 }, bypassCSP: true });
    page.on('pageerror', (error) => console.log(error.message));
    await page.addInitScript(offerSettled);
    await page.addInitScript(offerAnswers);
    await page.addInitScript(prepare, parameter);
    await page.addInitScript(
      await bridgeScript({ server: standin.address, key: Object.values(standin.keys)[0], colourMode: 0 }),
    );
    await page.goto(pathToFileURL(join(root, 'dist/benchmark/browser/index.html')).href);
    const client = await page.context().newCDPSession(page);
    await client.send('Performance.enable', { timeDomain: 'threadTicks' });
    const workSoFar = async () => {
      const { metrics } = await client.send('Performance.getMetrics');
      return metrics.find(({ name }) => name === 'TaskDuration').value * 1000;
    };
    const workOf = async (action) => {
      const before = await workSoFar();
      await action();
      return (await workSoFar()) - before;
    };
    await measure(page, workOf);
  } finally {
    await browser.close();
    standin.stop();
  }
}
