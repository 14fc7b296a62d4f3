// Compiles one file of the front end without looking at any other: types are not checked, and the page itself compiles
// the templates.
import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { constructorParametersDownlevelTransform as signalInputs } from '@angular/compiler-cli/private/tooling';
import * as sass from 'sass';
import ts from 'typescript';
import { root } from './prepare.mjs';

const compilerOptions = {
  target: ts.ScriptTarget.ES2022,
  module: ts.ModuleKind.ESNext,
  experimentalDecorators: true,
  importHelpers: true,
  isolatedModules: true,
  noLib: true,
  noResolve: true,
  inlineSourceMap: true,
  inlineSources: true,
};
const styleOptions = { loadPaths: [join(root, 'node_modules')], importers: [new sass.NodePackageImporter(root)] };

/** Puts the files that a component names into its settings, and turns its styles into plain ones. */
const resources = (path, files) => (transformation) => (source) => {
  const { factory } = transformation;
  const readBeside = (name) => {
    files.push(join(dirname(path), name));
    return readFileSync(join(dirname(path), name), 'utf8');
  };
  const stylesBeside = (name) => {
    const { css, loadedUrls } = sass.compile(join(dirname(path), name), styleOptions);
    files.push(...loadedUrls.map((url) => fileURLToPath(url)));
    return css;
  };
  const ownStyles = (text) => sass.compileString(text, styleOptions).css;
  const stylesOf = { styles: ownStyles, styleUrl: stylesBeside, styleUrls: stylesBeside };
  const constants = new Map(
    source.statements
      .flatMap((statement) => statement.declarationList?.declarations ?? [])
      .map(({ name, initializer }) => [name.text, initializer?.text]),
  );
  /** The texts of a setting: written out, several of them, or held by a constant of the file. */
  const textsOf = ({ name, initializer = name }) =>
    (initializer.elements ?? [initializer]).map((value) =>
      ts.isIdentifier(value) ? constants.get(value.text) : value.text,
    );
  const componentSettings = (settings) => {
    const styles = [];
    const members = settings.properties.flatMap((member) => {
      if (member.name?.text === 'templateUrl') {
        const template = factory.createStringLiteral(readBeside(...textsOf(member)));
        return [factory.createPropertyAssignment('template', template)];
      }
      const compile = stylesOf[member.name?.text];
      if (!compile) return [member];
      styles.push(...textsOf(member).map((text) => factory.createStringLiteral(compile(text))));
      return [];
    });
    const list = factory.createArrayLiteralExpression(styles);
    return factory.createObjectLiteralExpression([...members, factory.createPropertyAssignment('styles', list)], true);
  };
  const visit = (node) => {
    if (!ts.isDecorator(node)) return ts.visitEachChild(node, visit, transformation);
    const { expression: called, arguments: [settings] = [] } = node.expression;
    if (called?.text !== 'Component' || !ts.isObjectLiteralExpression(settings)) return node;
    return factory.createDecorator(factory.createCallExpression(called, undefined, [componentSettings(settings)]));
  };
  return ts.visitEachChild(source, visit, transformation);
};

export function compileScript(path) {
  const text = readFileSync(path, 'utf8');
  const source = ts.createSourceFile(path, text, ts.ScriptTarget.ES2022, true);
  const files = [path];
  let contents = '';
  const program = ts.createProgram([path], compilerOptions, {
    getSourceFile: (name) => (name === path ? source : undefined),
    writeFile: (_name, output) => (contents = output),
    getDefaultLibFileName: () => 'lib.d.ts',
    useCaseSensitiveFileNames: () => true,
    getCanonicalFileName: (name) => name,
    getCurrentDirectory: () => root,
    getNewLine: () => '\n',
    fileExists: (name) => name === path,
    readFile: () => '',
  });
  const [fault] = program.getSyntacticDiagnostics(source);
  if (fault) throw new Error(ts.flattenDiagnosticMessageText(fault.messageText, '\n'));
  const before = text.includes('@angular/core') ? [resources(path, files), signalInputs(program)] : [];
  program.emit(source, undefined, undefined, false, { before });
  // a folder's index gets its full name: to the browser the name is an address
  contents = contents.replace(/^((?:import|export) .*'(?:\.\.?\/)*\.\.?)';$/gm, `$1/index';`);
  const packages = ts.preProcessFile(contents).importedFiles.map(({ fileName }) => fileName);
  return { contents, files, packages: packages.filter((name) => !name.startsWith('.')) };
}

export function compileStyles(path) {
  const { css, loadedUrls } = sass.compile(path, styleOptions);
  return { contents: css, files: loadedUrls.map((url) => fileURLToPath(url)) };
}
