// Takes the pictures for scripts/shot.mjs, one after the other. It stays for some minutes with a browser that has
// started and a server that runs, since starting both takes longer than all the rest.
import { randomUUID } from 'node:crypto';
import { globSync, readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { join } from 'node:path';
import { json } from 'node:stream/consumers';
import { chromium } from 'playwright';
import { findChromium, sandboxFlags } from '../../standin/desktop/chromium.ts';
import { build } from '../build.mjs';
import { root, runTool } from '../prepare.mjs';
import { startStandinServer } from '../standin-server.mjs';
import { stampsOf, writeInOneStep } from './files.mjs';
import { QuickFrontEnd } from './front-end.mjs';
import { takeShots } from './take-shots.mjs';

const announcement = join(root, 'dist/quick/studio.json');
const idleTime = 5 * 60_000;
const token = randomUUID();
const tools = () =>
  JSON.stringify(stampsOf(globSync('scripts/{,quick/}*.mjs', { cwd: root }).map((path) => join(root, path))));
const toolsAtStart = tools();
const serverProgram = join(root, 'dist/standin/server.mjs');
let browser;
let server;
let frontEnd;
/** Opened ahead, while nobody waits. */
let nextPage;
let lastUse = Date.now();
let work = Promise.resolve();

/** A server with the present code, in which no picture before has changed anything. */
async function prepareServer(willChangeThings) {
  await build(['server'], { quiet: true });
  const program = readFileSync(serverProgram, 'utf8');
  if (server?.program !== program || server.isTouched) {
    server?.stop();
    server = { ...(await startStandinServer()), program };
  }
  server.isTouched = willChangeThings;
  return server;
}

async function prepareBrowser() {
  if (browser?.isConnected()) return;
  nextPage = undefined;
  browser = await chromium.launch({
    // Users see them: a part that scrolls by a few pixels has to show it here, too
    ignoreDefaultArgs: ['--hide-scrollbars'],
    executablePath: findChromium(),
    args: [...sandboxFlags(), '--disable-web-security', '--allow-file-access-from-files'],
    handleSIGTERM: false,
    handleSIGINT: false,
  });
}

const openPage = () => browser.newPage({ locale: 'en-US' });

async function updateFrontEnd() {
  if (!frontEnd) {
    const { code, output } = await runTool('scripts/quick/front-end.mjs', []);
    if (code !== 0) throw new Error(output);
    frontEnd = new QuickFrontEnd();
  }
  await frontEnd.update();
}

async function answer(options) {
  const [standin] = await Promise.all([
    options.server ? undefined : prepareServer(options.click.length > 0),
    prepareBrowser(),
    updateFrontEnd(),
  ]);
  const { address, keys } = standin ?? {};
  const credentials = standin
    ? { server: address, key: keys[options.user ?? 'administrator'] }
    : { server: options.server, key: options.key };
  const page = await (nextPage ?? openPage());
  try {
    return await takeShots(page, credentials, options);
  } finally {
    await page.close();
    nextPage = openPage();
  }
}

async function end() {
  server?.stop();
  await browser?.close();
  process.exit();
}

const studio = createServer((request, response) => {
  if (request.headers.authorization !== token) {
    response.writeHead(403).end();
    return;
  }
  const asked = json(request);
  work = work.then(async () => {
    // made by other tools than the present ones: the caller starts a new studio
    if (tools() !== toolsAtStart) {
      response.writeHead(410).end(() => void end());
      return;
    }
    const report = await asked.then(answer).catch((failure) => ({ failure: failure.message }));
    lastUse = Date.now();
    response.end(JSON.stringify(report));
  });
});
studio.listen(0, '127.0.0.1', () => {
  writeInOneStep(announcement, JSON.stringify({ port: studio.address().port, token }), { mode: 0o600 });
});

const isAnnounced = () => {
  try {
    return JSON.parse(readFileSync(announcement, 'utf8')).token === token;
  } catch {
    return false;
  }
};
setInterval(() => {
  if (Date.now() - lastUse > idleTime || !isAnnounced()) void work.then(end);
}, 10_000);
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => void end());
