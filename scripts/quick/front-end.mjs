// The front end for looking at it while one works: each file is compiled by itself and kept until it changes, then all
// are put together without being read again. A change costs a fraction of a second. Types are not checked.
import {
  existsSync,
  globSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { build, context } from 'esbuild';
import { root } from '../prepare.mjs';
import { areUnchanged, stampsOf, writeInOneStep } from './files.mjs';

const compiled = join(root, 'dist/quick/compiled');
/** Lies as the folder of a built front end does, so that a host can stand beside it. */
export const quickFolder = join(root, 'dist/quick/renderer/browser');
const scripts = join(quickFolder, 'scripts');
const memoryFile = join(root, 'dist/quick/memory.json');
const makers = ['front-end.mjs', 'compiler.mjs', 'files.mjs'];

/** Changes with the tools that make the page. */
const makerStamp = () => JSON.stringify(stampsOf(makers.map((name) => join(import.meta.dirname, name))));

/** Loaded only when there is something to compile. */
const compiler = () => import('./compiler.mjs');

const isOwn = (style) => style.endsWith('.scss');
const copy = (path) => ({ contents: readFileSync(path), files: [path] });

/** What the page is made of: where each file goes, its source, and the function (of the compiler) that makes it. */
function partsOfThePage({ index, styles, assets }) {
  const find = (pattern, folder) => globSync(pattern, { cwd: join(root, folder) }).map((name) => join(folder, name));
  const scripts = [...find('**/*.ts', 'renderer'), ...find('**/*.ts', 'src/bridge')].filter(
    (path) => !/\.(spec|d)\.ts$/.test(path) && !path.startsWith(join('renderer', 'testing')),
  );
  const parts = [
    ...scripts.map((path) => [join(compiled, path.replace(/ts$/, 'js')), path, 'script']),
    ...['package.json', index].map((path) => [join(compiled, path), path, copy]),
    ...styles.filter(isOwn).map((path) => [join(quickFolder, styleFile(path)), path, 'styles']),
    ...assets.flatMap(({ glob, input, output }) =>
      find(glob, input)
        .filter((path) => statSync(join(root, path)).isFile())
        .map((path) => [join(quickFolder, output, path.slice(input.length)), path, copy]),
    ),
  ];
  return parts.map(([target, source, make]) => ({ target, source: join(root, source), make }));
}

const packageFile = (name) => `packages/${name.replace(/[^\w.-]/g, '_')}`;
const styleFile = (path) => (isOwn(path) ? path.replace(/scss$/, 'css') : `${packageFile(path)}.css`);

const scriptFormat = { bundle: true, splitting: true, format: 'esm', target: 'es2022', logLevel: 'silent' };

/** The packages change rarely: what takes long about them is done once. */
async function preparePackages(packages, styles) {
  const { linkPackages } = await compiler();
  const entryPoints = (names) => names.map((name) => ({ in: name, out: packageFile(name) }));
  await build({
    ...scriptFormat,
    absWorkingDir: root,
    entryPoints: entryPoints(packages),
    outdir: compiled,
    chunkNames: 'packages/[name]-[hash]',
    mainFields: ['es2020', 'es2015', 'browser', 'module', 'main'],
    conditions: ['es2020', 'es2015', 'module'],
    define: { ngDevMode: 'true', ngJitMode: 'false' },
    minifyWhitespace: true,
    plugins: [linkPackages],
  });
  await build({
    absWorkingDir: root,
    entryPoints: entryPoints(styles),
    outdir: quickFolder,
    assetNames: 'packages/[name]-[hash]',
    bundle: true,
    loader: { '.woff2': 'file', '.ttf': 'file' },
    logLevel: 'silent',
  });
}

export class QuickFrontEnd {
  #memory;
  #bundler;
  #written = [];

  constructor() {
    const maker = makerStamp();
    if (existsSync(memoryFile)) this.#memory = JSON.parse(readFileSync(memoryFile, 'utf8'));
    if (this.#memory?.maker !== maker) this.#memory = { maker, lock: '', parts: {}, packages: [] };
  }

  /** Brings the page up to date and tells whether anything has changed. */
  async update() {
    const { options } = JSON.parse(readFileSync(join(root, 'angular.json'), 'utf8')).projects.renderer.architect.build;
    const parts = partsOfThePage(options);
    const stale = parts.filter(
      ({ target }) => !areUnchanged(this.#memory.parts[target]?.stamps ?? { [target]: 'missing' }),
    );
    if (stale.length === 0 && existsSync(join(quickFolder, 'index.html'))) return false;
    await this.#make(stale);
    const used = parts.flatMap(({ target }) => this.#memory.parts[target].packages);
    const packages = [...new Set(used)].sort();
    const styles = options.styles.filter((style) => !isOwn(style));
    const needed = [...packages, ...styles];
    const lock = JSON.stringify(stampsOf([join(root, 'package-lock.json')]));
    if (this.#memory.lock !== lock || needed.some((name) => !this.#memory.packages.includes(name))) {
      await preparePackages(packages, styles);
      Object.assign(this.#memory, { lock, packages: needed });
      await this.close();
    }
    await this.#bundle(packages);
    this.#writePage(options);
    writeInOneStep(memoryFile, JSON.stringify(this.#memory));
    return true;
  }

  async close() {
    await this.#bundler?.dispose();
    this.#bundler = undefined;
  }

  async #make(stale) {
    const { compileScripts, compileStyles } = stale.some(({ make }) => make !== copy) ? await compiler() : {};
    const scripts = stale.filter(({ make }) => make === 'script').map(({ source }) => source);
    const stamps = stampsOf(stale.map(({ source }) => source));
    const made = scripts.length > 0 ? await compileScripts(scripts) : new Map();
    for (const { target, source, make } of stale) {
      const { contents, files, packages = [] } = made.get(source) ?? (make === copy ? copy : compileStyles)(source);
      writeInOneStep(target, contents);
      // a file that was saved meanwhile is compiled again by the next update
      this.#memory.parts[target] = { stamps: { ...stampsOf(files), [source]: stamps[source] }, packages };
    }
  }

  async #bundle(packages) {
    writeInOneStep(
      join(compiled, 'renderer/shell/development-routes.js'),
      `export * from '../gallery/gallery.routes';`,
    );
    this.#bundler ??= await context({
      ...scriptFormat,
      absWorkingDir: compiled,
      outdir: quickFolder,
      entryPoints: { 'scripts/main': 'renderer/main.js' },
      chunkNames: 'scripts/[name]-[hash]',
      alias: Object.fromEntries(packages.map((name) => [name, `./${packageFile(name)}.js`])),
      metafile: true,
    });
    const { metafile } = await this.#bundler.rebuild();
    this.#tidy(Object.keys(metafile.outputs).map((path) => resolve(compiled, path)));
  }

  /** Each build names its changed files anew. Those of the last one stay for pages that are just being loaded. */
  #tidy(written) {
    const inUse = new Set([...written, ...this.#written]);
    this.#written = written;
    for (const name of readdirSync(scripts)) if (!inUse.has(join(scripts, name))) rmSync(join(scripts, name));
  }

  #writePage({ index, styles }) {
    const head = [
      ...styles.map((path) => `<link rel="stylesheet" href="${styleFile(path)}" />`),
      `<script type="module" src="scripts/main.js"></script>`,
      '</head>',
    ];
    writeInOneStep(
      join(quickFolder, 'index.html'),
      readFileSync(join(root, index), 'utf8').replace('</head>', head.join('\n')),
    );
  }
}

// A first build needs much memory, which goes with a process of its own
if (import.meta.main) {
  const frontEnd = new QuickFrontEnd();
  try {
    await frontEnd.update();
  } catch (failure) {
    console.error(failure.message);
    process.exitCode = 1;
  }
  await frontEnd.close();
}
