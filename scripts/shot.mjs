// Saves pictures of the front end as it is now, signed in against the stand-in server, and prints the page's errors.
import { spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { nodeBinary, prepare, root } from './prepare.mjs';

const usage = `node scripts/shot.mjs --route hosts/index [--route …] [--out artifacts/x.png]
  The first call takes some seconds, each later one shows a change at once. Types are not checked.
  --out FILE      where to save; with several routes, each name gets its route behind it
  --dark          dark colours
  --size 1280x800 window size
  --print         as it is printed; a FILE that ends in .pdf gets the pages
  --full          the whole height of the page, not only the window
  --click TEXT    click this before the picture: a text, or a selector such as "css=.menu"; repeatable, in order
  --wait MS       wait this much longer before the picture
  --user NAME     whose key to use (the stand-in server's users)
  --server URL --key KEY   a running server in place of the stand-in server`;

const { values: options } = parseArgs({
  options: {
    route: { type: 'string', multiple: true, default: [] },
    out: { type: 'string', default: 'artifacts/shot.png' },
    dark: { type: 'boolean', default: false },
    size: { type: 'string', default: '1280x800' },
    full: { type: 'boolean', default: false },
    print: { type: 'boolean', default: false },
    click: { type: 'string', multiple: true, default: [] },
    wait: { type: 'string', default: '0' },
    user: { type: 'string' },
    server: { type: 'string' },
    key: { type: 'string' },
    help: { type: 'boolean', default: false },
  },
});
if (options.help) {
  console.log(usage);
  process.exit();
}

const announcement = join(root, 'dist/quick/studio.json');

/** The studio's answer, or nothing where none runs that could give one. */
async function ask() {
  try {
    const { port, token } = JSON.parse(readFileSync(announcement, 'utf8'));
    const answer = await fetch(`http://127.0.0.1:${port}`, {
      method: 'POST',
      headers: { authorization: token },
      body: JSON.stringify({ ...options, out: resolve(options.out) }),
    });
    return answer.ok ? await answer.json() : undefined;
  } catch {
    return undefined;
  }
}

/** Starts a studio that outlives this script. */
async function startStudio() {
  const before = readAnnouncement();
  spawn(nodeBinary, [join(root, 'scripts/quick/studio.mjs')], { detached: true, stdio: 'ignore' }).unref();
  for (let tries = 0; readAnnouncement() === before; tries++) {
    if (tries > 600) throw new Error('The studio for pictures does not start: try node scripts/quick/studio.mjs');
    await new Promise((done) => setTimeout(done, 50));
  }
}

function readAnnouncement() {
  try {
    return readFileSync(announcement, 'utf8');
  } catch {
    return '';
  }
}

let report = await ask();
if (!report) {
  prepare();
  await startStudio();
  report = await ask();
}
for (const { path, place, errors } of report?.shots ?? []) {
  console.log(`${path}  (${place || '#'})`);
  for (const error of errors) console.log(`  error: ${error}`);
}
if (!report?.shots) {
  console.error(report?.failure ?? 'The studio for pictures ended before it answered');
  process.exitCode = 1;
}
