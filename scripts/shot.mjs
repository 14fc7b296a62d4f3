// Saves screenshots of the built front end, signed in against the stand-in server, and prints the page's errors.
import { mkdirSync } from 'node:fs';
import { dirname, extname, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { watchRequests } from './page-at-rest.mjs';
import { prepare } from './prepare.mjs';

const usage = `node scripts/shot.mjs --route hosts/index [--route …] [--out artifacts/x.png]
  It shows the code as it is now, a fraction of a second after a change; types are not checked.
  --out FILE      where to save; with several routes, each name gets its route behind it
  --dark          dark colours
  --size 1280x800 window size
  --full          the whole height of the page, not only the window
  --click TEXT    click this before the picture: a text, or a selector such as "css=.menu"; repeatable, in order
  --wait MS       wait this much longer before the picture
  --user NAME     whose key to use (the stand-in server's users)
  --server URL --key KEY   a running server in place of the stand-in server
  --no-build      take dist/ as it is`;

prepare();
const { values: options } = parseArgs({
  allowNegative: true,
  options: {
    route: { type: 'string', multiple: true, default: [] },
    out: { type: 'string', default: 'artifacts/shot.png' },
    dark: { type: 'boolean', default: false },
    size: { type: 'string', default: '1280x800' },
    full: { type: 'boolean', default: false },
    click: { type: 'string', multiple: true, default: [] },
    wait: { type: 'string', default: '0' },
    user: { type: 'string' },
    server: { type: 'string' },
    key: { type: 'string' },
    build: { type: 'boolean', default: true },
    help: { type: 'boolean', default: false },
  },
});
if (options.help) {
  console.log(usage);
  process.exit();
}

/** Without the steps that only libraries took. */
const shorten = (text) =>
  text
    .split('\n')
    .filter((line) => !/^\s+at .*(packages|chunk-)/.test(line))
    .join('\n');

async function takeShots(browser, server) {
  const [width, height] = options.size.split('x').map(Number);
  const page = await browser.newPage({
    viewport: { width, height },
    colorScheme: options.dark ? 'dark' : 'light',
    locale: 'en-US',
  });
  const errors = [];
  page.on('pageerror', (error) => errors.push(shorten(error.stack ?? error.message)));
  page.on('console', (message) => message.type() === 'error' && errors.push(shorten(message.text())));
  page.on('response', (answer) => answer.status() >= 400 && errors.push(`${answer.status()} ${answer.url()}`));
  const rest = watchRequests(page);
  await page.addInitScript(await bridgeScript({ ...server, colourMode: options.dark ? 1 : 0 }));
  await page.goto(quickAddress);
  await rest();
  for (const route of options.route.length > 0 ? options.route : ['']) {
    errors.length = route === options.route[0] ? errors.length : 0;
    if (route !== '') {
      await page.evaluate((hash) => (location.hash = hash), `#/${route.replace(/^[#/]+/, '')}`);
      await rest();
    }
    for (const target of options.click) {
      const selector = /^(css|text|role|xpath)=/.test(target) ? target : `text=${target}`;
      await page.locator(selector).first().click({ timeout: 5000 });
      await rest();
    }
    await page
      .locator('vtx-global-loader.loading')
      .waitFor({ state: 'detached', timeout: 5000 })
      .catch(() => undefined);
    await page.waitForTimeout(Number(options.wait) + 150);
    const path = shotPath(route);
    mkdirSync(dirname(path), { recursive: true });
    await page.screenshot({ path, fullPage: options.full });
    console.log(`${path}  (${await page.evaluate(() => location.hash || '#')})`);
    for (const error of new Set(errors)) console.log(`  error: ${error}`);
  }
}

function shotPath(route) {
  if (options.route.length < 2) return resolve(options.out);
  const ending = extname(options.out) || '.png';
  const name = route.replace(/[^\w-]+/g, '-').replace(/^-|-$/g, '');
  return resolve(`${options.out.slice(0, -extname(options.out).length || undefined)}-${name}${ending}`);
}

const { findChromium, sandboxFlags } = await import('../standin/desktop/chromium.ts');
const { chromium } = await import('playwright');
const { bridgeScript } = await import('./bridge-script.mjs');
const { build } = await import('./build.mjs');
const { quickAddress, quickBuild } = await import('./quick-build.mjs');
const { startStandinServer } = await import('./standin-server.mjs');

let stop = () => undefined;
try {
  if (options.build) await Promise.all([quickBuild(), options.server || build(['server'])]);
  let server = { server: options.server, key: options.key };
  if (!options.server) {
    const standin = await startStandinServer();
    stop = standin.stop;
    server = { server: standin.address, key: standin.keys[options.user ?? Object.keys(standin.keys)[0]] };
  }
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: [...sandboxFlags(), '--disable-web-security', '--allow-file-access-from-files'],
  });
  await takeShots(browser, server).finally(() => browser.close());
} catch (failure) {
  console.error(failure.message);
  process.exitCode = 1;
} finally {
  stop();
}
