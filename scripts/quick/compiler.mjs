// Compiles files of the front end without looking at any other: quick, but types are not checked.
import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import { NgtscProgram } from '@angular/compiler-cli';
import * as sass from 'sass';
import ts from 'typescript';
import { root } from '../prepare.mjs';
import { writeInOneStep } from './files.mjs';

const linked = join(root, '.angular/linked-with-exports');
const styleOptions = { loadPaths: [join(root, 'node_modules')] };
const settings = {
  target: ts.ScriptTarget.ES2022,
  module: ts.ModuleKind.ESNext,
  moduleResolution: ts.ModuleResolutionKind.Bundler,
  experimentalDecorators: true,
  importHelpers: true,
  isolatedModules: true,
  noLib: true,
  noResolve: true,
  types: [],
  rootDir: root,
  compilationMode: 'experimental-local',
  supportTestBed: false,
};

/** The compiler tells of style sheets that it reads, but not of templates. */
const templatesOf = (path) =>
  [...readFileSync(path, 'utf8').matchAll(/templateUrl: '([^']+)'/g)].map(([, name]) => join(dirname(path), name));

/** Blocks that come later need what is known of other files. Here they come at once. */
const atOnce = (text) => text?.replace(/@defer \(on immediate\)/g, '@if (true)').replace(/@defer \(when /g, '@if (');

/** What a block names can come later than the block, in files that import each other: asked for when it is drawn, it is there. */
const whenDrawn = (script) =>
  script.replace(/dependencies: (i0\.ɵɵgetComponentDepsFactory\([^)]*\))/g, 'dependencies: () => $1()');

/** Gives for each path the script, the files that went into it and the packages that it asks for. */
export async function compileScripts(paths) {
  const results = new Map(
    paths.map((path) => [path, { contents: '', files: [path, ...templatesOf(path)], packages: [] }]),
  );
  const host = ts.createCompilerHost(settings);
  const { readFile: readSource } = host;
  host.readFile = (path) => atOnce(readSource(path));
  host.readResource = (path) => atOnce(readFileSync(path, 'utf8'));
  host.transformResource = (text, { type, containingFile, resourceFile }) => {
    const { files } = results.get(containingFile);
    if (resourceFile) files.push(resourceFile);
    if (type !== 'style') return null;
    const url = pathToFileURL(resourceFile ?? containingFile);
    const { css, loadedUrls } = sass.compileString(text, { ...styleOptions, url });
    files.push(...loadedUrls.map((address) => fileURLToPath(address)));
    return { content: css };
  };
  host.writeFile = (_path, contents, _mark, _report, [source]) => {
    const packages = ts.preProcessFile(contents).importedFiles.map(({ fileName }) => fileName);
    Object.assign(results.get(source.fileName), {
      contents: whenDrawn(contents),
      packages: packages.filter((name) => !name.startsWith('.')),
    });
  };
  const program = new NgtscProgram(paths, settings, host);
  await program.compiler.analyzeAsync();
  const faults = paths.flatMap((path) => [
    ...program.getTsSyntacticDiagnostics(program.getTsProgram().getSourceFile(path)),
  ]);
  if (faults.length > 0) throw new Error(ts.formatDiagnostics(faults, host));
  const { diagnostics } = program.emit();
  if (diagnostics.length > 0) throw new Error(ts.formatDiagnostics(diagnostics, host));
  return results;
}

export function compileStyles(path) {
  const { css, loadedUrls } = sass.compile(path, styleOptions);
  return { contents: css, files: loadedUrls.map((url) => fileURLToPath(url)) };
}

/** Angular's packages come half compiled. The result is kept, since that takes long. */
export const linkPackages = {
  name: 'link-packages',
  async setup(build) {
    const { transformAsync } = await import('@babel/core');
    const { createEs2015LinkerPlugin } = await import('@angular/compiler-cli/linker/babel');
    const { ConsoleLogger, LogLevel, NodeJSFileSystem } = await import('@angular/compiler-cli');
    const linker = createEs2015LinkerPlugin({
      fileSystem: new NodeJSFileSystem(),
      logger: new ConsoleLogger(LogLevel.error),
      // Files are compiled one by one: only then a module tells at run time what it exports
      linkerJitMode: true,
      sourceMapping: false,
    });
    build.onLoad({ filter: /\.m?js$/ }, async ({ path }) => {
      const text = await readFile(path, 'utf8');
      if (!text.includes('ɵɵngDeclare')) return { contents: text, resolveDir: dirname(path) };
      const known = join(linked, `${createHash('sha256').update(text).digest('hex')}.js`);
      if (existsSync(known)) return { contents: await readFile(known, 'utf8'), resolveDir: dirname(path) };
      const { code } = await transformAsync(text, {
        filename: path,
        plugins: [linker],
        babelrc: false,
        configFile: false,
        compact: false,
        browserslistConfigFile: false,
      });
      writeInOneStep(known, code);
      return { contents: code, resolveDir: dirname(path) };
    });
  },
};
