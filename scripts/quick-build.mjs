// The front end for looking at it while one works: each file is compiled by itself and kept until it changes. So a change
// costs a fraction of a second, and nothing has to stay in memory for it.
import { existsSync, globSync, mkdirSync, readFileSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { root } from './prepare.mjs';

/** Looks like the folder of a built front end. */
const folder = join(root, 'dist/quick/browser');
export const quickAddress = pathToFileURL(join(folder, 'index.html')).href;
const memoryFile = join(root, 'dist/quick/memory.json');
const makers = ['quick-build.mjs', 'quick-compiler.mjs', '../package-lock.json'];

const stampOf = (path) => {
  const status = statSync(path, { throwIfNoEntry: false });
  return status ? `${status.mtimeMs} ${status.size}` : '';
};
const stampsOf = (files) => Object.fromEntries(files.map((file) => [file, stampOf(file)]));

/** In one step, since pages and other builds may be reading. */
function write(path, contents) {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(`${path}.${process.pid}`, contents);
  renameSync(`${path}.${process.pid}`, path);
}

/** What the last build was made from; nothing if it was made in another way. */
function readMemory(maker) {
  const memory = existsSync(memoryFile) ? JSON.parse(readFileSync(memoryFile, 'utf8')) : {};
  return memory.maker === maker ? memory : { maker, files: {}, packages: [] };
}

/** The files of the page, each with its source and the function that makes it. */
function filesOfThePage({ styles, assets }) {
  const find = (pattern, cwd) => globSync(pattern, { cwd: join(root, cwd) }).map((name) => [name, join(cwd, name)]);
  const copy = (path) => ({ contents: readFileSync(path), files: [path] });
  const data = (path) => ({ contents: `export default ${readFileSync(path, 'utf8')}`, files: [path] });
  const scripts = [...find('**/*.ts', 'renderer'), ...find('**/*.ts', 'src/bridge')]
    .map(([, path]) => path)
    .filter((path) => !/\.(spec|d)\.ts$/.test(path) && !path.startsWith(join('renderer', 'testing')));
  return [
    ...scripts.map((path) => [path.replace(/ts$/, 'js'), path, 'compileScript']),
    ...styles.filter(isOwn).map((path) => [path.replace(/scss$/, 'css'), path, 'compileStyles']),
    ...assets.flatMap(({ glob, input, output }) =>
      find(glob, input)
        .filter(([, path]) => statSync(join(root, path)).isFile())
        .map(([name, path]) => [join(output, name), path, copy]),
    ),
    ['package.json.js', 'package.json', data],
  ].map(([target, source, make]) => ({ target: target.replaceAll('\\', '/'), source: join(root, source), make }));
}

const isOwn = (style) => style.endsWith('.scss');
const packageFile = (name) => `packages/${name.replace(/[^\w.-]/g, '_')}`;

async function bundlePackages(names) {
  const { build } = await import('esbuild');
  await build({
    absWorkingDir: root,
    entryPoints: names.map((name) => ({ in: name, out: packageFile(name) })),
    outdir: folder,
    chunkNames: 'packages/[name]-[hash]',
    assetNames: 'packages/[name]-[hash]',
    bundle: true,
    splitting: true,
    format: 'esm',
    target: 'es2022',
    mainFields: ['es2020', 'es2015', 'browser', 'module', 'main'],
    conditions: ['es2020', 'es2015', 'module'],
    define: { ngDevMode: 'true', ngJitMode: 'true' },
    loader: { '.woff2': 'file', '.ttf': 'file' },
    logLevel: 'error',
  });
}

/** Leads the names of imports to files. */
function importMap(targets, packages) {
  const scripts = targets.filter((target) => target.endsWith('.js'));
  return {
    ...Object.fromEntries(packages.map((name) => [name, `./${packageFile(name)}.js`])),
    ...Object.fromEntries(scripts.map((target) => [`./${target.slice(0, -3)}`, `./${target}`])),
    ...Object.fromEntries(
      scripts.filter((target) => target.endsWith('/index.js')).map((target) => [`./${dirname(target)}`, `./${target}`]),
    ),
    './renderer/shell/development-routes': './renderer/gallery/gallery.routes.js',
  };
}

/** Brings the page up to date and tells whether anything has changed. */
export async function quickBuild() {
  const { options } = JSON.parse(readFileSync(join(root, 'angular.json'), 'utf8')).projects.renderer.architect.build;
  const memory = readMemory(JSON.stringify(stampsOf(makers.map((name) => join(import.meta.dirname, name)))));
  const files = filesOfThePage(options);
  const stale = files.filter(({ target }) => {
    const stamps = memory.files[target]?.stamps;
    return !stamps || Object.entries(stamps).some(([file, stamp]) => stampOf(file) !== stamp);
  });
  const compiler = stale.some(({ make }) => typeof make === 'string') ? await import('./quick-compiler.mjs') : {};
  for (const { target, source, make } of stale) {
    const made = (compiler[make] ?? make)(source);
    write(join(folder, target), made.contents);
    memory.files[target] = { stamps: stampsOf(made.files), packages: made.packages ?? [] };
  }

  const targets = files.map(({ target }) => target);
  const packages = ['@angular/compiler', ...targets.flatMap((target) => memory.files[target].packages)];
  const foreignStyles = options.styles.filter((style) => !isOwn(style));
  const needed = [...new Set([...packages, ...foreignStyles])].sort();
  const lacking = needed.some((name) => !memory.packages.includes(name));
  if (lacking) {
    await bundlePackages(needed);
    memory.packages = needed;
  }
  if (stale.length === 0 && !lacking) return false;

  const styles = options.styles.map((path) =>
    isOwn(path) ? path.replace(/scss$/, 'css') : `${packageFile(path)}.css`,
  );
  const imports = importMap(targets, [...new Set(packages)]);
  const head = [
    `<script type="importmap">${JSON.stringify({ imports })}</script>`,
    ...styles.map((path) => `<link rel="stylesheet" href="${path}" />`),
    `<script type="module">import '@angular/compiler'; import './${options.browser.slice(0, -3)}';</script>`,
    '</head>',
  ];
  const page = readFileSync(join(root, options.index), 'utf8')
    .replace('</head>', head.join('\n'))
    // Only this page has scripts within it, and compiles its components while it runs
    .replace("script-src 'self'", "script-src 'self' 'unsafe-inline' 'unsafe-eval'");
  write(join(folder, 'index.html'), page);
  write(memoryFile, JSON.stringify(memory));
  return true;
}
