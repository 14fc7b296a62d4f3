// Fills dist/. `--only host,static,server,desktop,renderer` builds some parts only; `gallery` is the front end with
// its development pages.
import { cpSync, existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { writeLicenses } from './licenses.mjs';
import { prepare, root, runTool } from './prepare.mjs';

const nodeBundle = {
  platform: 'node',
  format: 'esm',
  target: 'node24',
  external: ['electron', 'bufferutil', 'utf-8-validate', 'x11'],
  // packages in the older module form expect `require` to exist
  banner: {
    js: "import { createRequire as makeRequire } from 'node:module'; const require = makeRequire(import.meta.url);",
  },
};

const filesBelow = (folder) => readdirSync(join(root, folder), { recursive: true }).map((path) => join(folder, path));

async function bundle(options) {
  const { build } = await import('esbuild');
  const entries = Object.values(options.entryPoints).filter((path) => !existsSync(join(root, path)));
  if (entries.length > 0) throw new Error(`${entries.join(', ')} not found`);
  await build({
    absWorkingDir: root,
    outdir: 'dist',
    bundle: true,
    sourcemap: 'linked',
    logLevel: 'warning',
    ...options,
  });
}

async function buildHost(outdir) {
  await bundle({ ...nodeBundle, outdir, entryPoints: { main: 'src/main.ts' }, outExtension: { '.js': '.mjs' } });
  await bundle({
    outdir,
    entryPoints: { preload: 'src/preload.ts' },
    outExtension: { '.js': '.cjs' },
    platform: 'node',
    format: 'cjs',
    target: 'es2022',
    external: ['electron'],
    sourcemap: false,
  });
}

/** Makes a folder beside the former one, which stays until all has gone well. */
async function replaceFolder(folder, make) {
  const made = `${folder}.new`;
  rmSync(join(root, made), { recursive: true, force: true });
  await make(made);
  rmSync(join(root, folder), { recursive: true, force: true });
  renameSync(join(root, made), join(root, folder));
}

const buildStatic = (outdir) => replaceFolder(join(outdir, 'static'), fillStatic);

async function fillStatic(folder) {
  cpSync(join(root, 'static'), join(root, folder), {
    recursive: true,
    filter: (path) => !path.endsWith('.ts') && basename(path) !== 'tsconfig.json',
  });
  writeLicenses(join(root, folder, 'licenses.txt'));
  // each page's script stands beside it under the same name
  const scripts = filesBelow('static')
    .filter((path) => path.endsWith('.html'))
    .map((page) => page.replace(/\.html$/, '.ts'))
    .filter((script) => existsSync(join(root, script)));
  const entryPoints = Object.fromEntries(scripts.map((script) => [script.slice('static/'.length, -3), script]));
  if (scripts.length > 0) {
    await bundle({ outdir: folder, entryPoints, format: 'iife', target: 'es2022', minify: true, sourcemap: false });
  }
}

async function buildServer() {
  await bundle({
    ...nodeBundle,
    entryPoints: { 'standin/server': 'standin/server/main.ts' },
    outExtension: { '.js': '.mjs' },
  });
}

async function buildDesktop() {
  await bundle({
    ...nodeBundle,
    entryPoints: {
      'standin/desktop': 'standin/desktop/electron.ts',
      'standin/desktop-register': 'standin/desktop/register.ts',
    },
    outExtension: { '.js': '.mjs' },
  });
}

/** What the front end's build depends on, as one text that changes with any of it. */
function rendererFingerprint() {
  const settings = ['angular.json', 'tsconfig.base.json', 'package-lock.json'];
  return [...filesBelow('renderer'), ...filesBelow('src/bridge'), ...settings]
    .map((path) => [path, statSync(join(root, path))])
    .filter(([, status]) => status.isFile())
    .map(([path, status]) => `${path} ${status.size} ${status.mtimeMs}`)
    .sort()
    .join('\n');
}

/**
 * The kit's rule for whatever follows a legend. Such a rule has the browser work out the styles of all that stands around an
 * element anew when that comes or goes: of the whole page for each chart's tooltip. Legends here do without it.
 */
const costlyRule = /legend\s*\+\s*\*\s*\{[^}]*\}/;

function dropCostlyRule(folder) {
  const path = join(
    root,
    filesBelow(`${folder}/browser`).find((name) => /styles[^/]*\.css$/.test(name)),
  );
  const styles = readFileSync(path, 'utf8');
  if (!costlyRule.test(styles)) throw new Error('The kit writes its rule for legends in another way, or has none');
  writeFileSync(path, styles.replace(costlyRule, ''));
}

/** Builds the front end into dist/<folder>, unless what is there is up to date. */
async function buildRenderer(folder, configuration) {
  const stamp = join(root, `dist/${folder}.stamp`);
  const fingerprint = rendererFingerprint();
  const built = existsSync(join(root, `dist/${folder}/browser/index.html`));
  if (built && existsSync(stamp) && readFileSync(stamp, 'utf8') === fingerprint) return;
  console.log('Building the front end, which takes a moment …');
  await replaceFolder(`dist/${folder}`, async (made) => {
    const parameters = ['build', '--no-progress', '--configuration', configuration, '--output-path', made];
    const { code, output } = await runTool('node_modules/@angular/cli/bin/ng.js', parameters);
    if (code !== 0) throw new Error(`The front end does not build:\n${output}`);
    for (const line of output.split('\n')) if (/warning/i.test(line)) console.log(line);
    dropCostlyRule(made);
  });
  writeFileSync(stamp, fingerprint);
}

const parts = {
  host: buildHost,
  static: buildStatic,
  server: buildServer,
  desktop: buildDesktop,
  renderer: () => buildRenderer('renderer', 'production'),
  gallery: () => buildRenderer('gallery', 'development'),
  benchmark: () => buildRenderer('benchmark', 'production,gallery'),
};
/** The gallery and the benchmark are for development: they are built only when they are named. */
const shippedParts = Object.keys(parts).filter((name) => name !== 'gallery' && name !== 'benchmark');

/** Builds the named parts side by side; throws when one of them fails. Host and static pages can go to another folder. */
export async function build(names = shippedParts, { quiet = false, folder = 'dist' } = {}) {
  const started = Date.now();
  const outcomes = await Promise.allSettled(names.map((name) => parts[name](folder)));
  const failures = outcomes.flatMap((outcome, index) =>
    outcome.status === 'rejected' ? [`${names[index]}: ${outcome.reason?.message ?? outcome.reason}`] : [],
  );
  if (failures.length > 0) throw new Error(`Build failed\n${failures.join('\n')}`);
  if (!quiet) console.log(`Built ${names.join(', ')} in ${((Date.now() - started) / 1000).toFixed(1)} s`);
}

if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  prepare();
  const position = process.argv.indexOf('--only');
  const names = position < 0 ? undefined : (process.argv[position + 1] ?? '').split(',');
  const unknown = names?.filter((name) => !(name in parts)) ?? [];
  if (unknown.length > 0) {
    console.error(`Unknown part "${unknown.join('", "')}": choose from ${Object.keys(parts).join(', ')}`);
    process.exit(1);
  }
  try {
    await build(names);
  } catch (failure) {
    console.error(failure.message);
    process.exitCode = 1;
  }
}
