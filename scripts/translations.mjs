// Finds every text that the front end shows and tells which of them a language lacks.
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { parseArgs } from 'node:util';
import { prepare, root } from './prepare.mjs';

const usage = `node scripts/translations.mjs   lists the texts that each language lacks
  --check          fails when there are any, or placeholders that don't fit
  --json           the missing texts as one JSON record from text to languages, ready to be filled in and added
  --in FOLDER      only texts that a folder shows, such as renderer/hosts
  --add FILE       puts such a record into the language files
  --unused         lists texts that nothing shows any more; with --remove they go
  --where TEXT     lists the files that show a text`;

const languages = ['de_DE', 'es_ES', 'fr_FR', 'pl_PL', 'ru_RU', 'uk_UA'];
const folder = join(root, 'renderer/assets/i18n');
const fileOf = (language) => join(folder, `${language}.json`);

prepare();
const { values: options } = parseArgs({
  options: {
    check: { type: 'boolean', default: false },
    json: { type: 'boolean', default: false },
    in: { type: 'string', default: '' },
    add: { type: 'string' },
    unused: { type: 'boolean', default: false },
    remove: { type: 'boolean', default: false },
    where: { type: 'string' },
    help: { type: 'boolean', default: false },
  },
});
if (options.help) {
  console.log(usage);
  process.exit();
}

const ts = (await import('typescript')).default;
const angular = await import('@angular/compiler');

const filesBelow = (place) => readdirSync(join(root, place), { recursive: true }).map((name) => join(place, name));

/** From text to the files that show it. */
const texts = new Map();
const note = (text, file) => {
  if (text !== '') texts.set(text, (texts.get(text) ?? new Set()).add(file));
};

/** The texts that an expression of code can be. */
function literalsOf(node) {
  if (!node) return [];
  if (ts.isStringLiteralLike(node)) return [node.text];
  if (ts.isParenthesizedExpression(node) || ts.isAsExpression(node)) return literalsOf(node.expression);
  if (ts.isConditionalExpression(node)) return [...literalsOf(node.whenTrue), ...literalsOf(node.whenFalse)];
  if (ts.isBinaryExpression(node)) return [...literalsOf(node.left), ...literalsOf(node.right)];
  return [];
}

/** What the names of `@let` and `@if (…; as name)` in the template at hand stand for. */
const templateNames = new Map();

/** The texts that an expression of a template can be, and the inputs (called as signals) that it can come from. */
function valuesOf(expression) {
  const both = (...parts) => {
    const values = parts.map(valuesOf);
    return { texts: values.flatMap((value) => value.texts), inputs: values.flatMap((value) => value.inputs) };
  };
  if (expression instanceof angular.ASTWithSource) return valuesOf(expression.ast);
  if (expression instanceof angular.ParenthesizedExpression) return valuesOf(expression.expression);
  if (expression instanceof angular.Conditional) return both(expression.trueExp, expression.falseExp);
  if (expression instanceof angular.Binary && ['??', '||', '&&'].includes(expression.operation)) {
    return both(expression.left, expression.right);
  }
  if (expression instanceof angular.LiteralPrimitive && typeof expression.value === 'string') {
    return { texts: [expression.value], inputs: [] };
  }
  if (expression instanceof angular.PropertyRead && expression.receiver instanceof angular.ImplicitReceiver) {
    const meant = templateNames.get(expression.name);
    // "@if (label; as label)" means the member of that name
    return meant && meant.ast !== expression ? valuesOf(meant) : { texts: [], inputs: [] };
  }
  if (expression instanceof angular.Call && expression.receiver instanceof angular.PropertyRead) {
    return { texts: [], inputs: [expression.receiver.name] };
  }
  return { texts: [], inputs: [] };
}

/** What a template translates, and the texts that it hands to other components. */
function readTemplate(template, file) {
  const { nodes, errors } = angular.parseTemplate(template, file, { preserveWhitespaces: false });
  if (errors?.length) throw new Error(`${file}: ${errors[0].msg}`);
  templateNames.clear();
  const inputs = new Set();
  const handedOver = [];
  const expressions = new (class extends angular.RecursiveAstVisitor {
    visitPipe(pipe, context) {
      if (pipe.name === 'transloco') {
        const values = valuesOf(pipe.exp);
        for (const text of values.texts) note(text, file);
        for (const input of values.inputs) inputs.add(input);
      }
      return super.visitPipe(pipe, context);
    }
  })();
  // Template nodes differ by kind: whatever they hold, expressions and child nodes are found by their shape
  const seen = new Set();
  const visit = (value) => {
    if (typeof value !== 'object' || value === null || seen.has(value)) return;
    seen.add(value);
    if (value instanceof angular.ParseSourceSpan) return;
    if (value instanceof angular.AST) {
      expressions.visit(value);
      return;
    }
    if (value instanceof angular.TmplAstLetDeclaration) templateNames.set(value.name, value.value);
    if (value instanceof angular.TmplAstIfBlockBranch && value.expressionAlias) {
      templateNames.set(value.expressionAlias.name, value.expression);
    }
    if (value instanceof angular.TmplAstElement) {
      for (const attribute of value.attributes) {
        handedOver.push({ to: `${value.name} ${attribute.name}`, texts: [attribute.value], inputs: [] });
      }
      for (const attribute of value.inputs) {
        handedOver.push({ to: `${value.name} ${attribute.name}`, ...valuesOf(attribute.value) });
      }
    }
    for (const member of Array.isArray(value) ? value : Object.values(value)) visit(member);
  };
  visit(nodes);
  return { inputs, handedOver };
}

const translatingCalls = new Set(['marker', 'translate', 'selectTranslate', 'translateSignal']);

/** Inputs whose texts a component translates itself, as "selector input". */
const translatedInputs = new Set();
const handedOver = [];

function readComponent(decorator, file, path) {
  const member = (name) =>
    decorator.properties.find((property) => property.name?.getText() === name && ts.isPropertyAssignment(property))
      ?.initializer;
  const inline = member('template');
  const external = member('templateUrl');
  const template = inline
    ? literalsOf(inline)[0]
    : external && readFileSync(join(dirname(path), literalsOf(external)[0]), 'utf8');
  if (!template) return;
  const result = readTemplate(template, file);
  // "div[vtxFact]" is a `div` where it is used
  const selector = (literalsOf(member('selector'))[0] ?? '').replace(/\[.*/, '');
  for (const input of result.inputs) translatedInputs.add(`${selector} ${input}`);
  for (const entry of result.handedOver) handedOver.push({ ...entry, selector, file });
}

const isShown = (file) => file.endsWith('.ts') && !file.endsWith('.spec.ts') && !file.includes('gallery');
for (const file of filesBelow('renderer').filter(isShown)) {
  const path = join(root, file);
  const source = ts.createSourceFile(file, readFileSync(path, 'utf8'), ts.ScriptTarget.Latest, true);
  const visit = (node) => {
    if (ts.isCallExpression(node)) {
      const callee = node.expression;
      const name = ts.isPropertyAccessExpression(callee) ? callee.name.text : callee.getText();
      if (translatingCalls.has(name)) for (const text of literalsOf(node.arguments[0])) note(text, file);
      const [settings] = node.arguments;
      if (name === 'Component' && settings && ts.isObjectLiteralExpression(settings)) {
        readComponent(settings, file, path);
      }
    }
    ts.forEachChild(node, visit);
  };
  visit(source);
}
// An input that is only handed on is translated where it ends
for (let found = -1; found !== translatedInputs.size;) {
  found = translatedInputs.size;
  for (const { to, inputs, selector } of handedOver) {
    if (translatedInputs.has(to)) for (const input of inputs) translatedInputs.add(`${selector} ${input}`);
  }
}
for (const { to, texts: values, file } of handedOver) {
  if (translatedInputs.has(to)) for (const text of values) note(text, file);
}

const isAsked = (text) => [...texts.get(text)].some((file) => file.startsWith(options.in));
const read = (language) => (existsSync(fileOf(language)) ? JSON.parse(readFileSync(fileOf(language), 'utf8')) : {});
function save(language, translation) {
  const sorted = Object.entries(translation).sort(([one], [other]) => (one < other ? -1 : 1));
  writeFileSync(fileOf(language), `${JSON.stringify(Object.fromEntries(sorted), null, 2)}\n`);
}

if (options.add) {
  const additions = JSON.parse(readFileSync(options.add, 'utf8'));
  for (const language of languages) {
    const entries = Object.entries(additions).filter(([, translations]) => translations[language]);
    save(language, {
      ...read(language),
      ...Object.fromEntries(entries.map(([text, translations]) => [text, translations[language]])),
    });
  }
}

const missing = new Map(
  languages.map((language) => {
    const translation = read(language);
    return [language, [...texts.keys()].filter((text) => !translation[text] && isAsked(text)).sort()];
  }),
);
const asked = [...texts.keys()].filter(isAsked).length;

const placeholdersOf = (text) => [...new Set(text.match(/\{\w+\}/g))].sort().join(' ');
const wordForms = (text) => [...text.matchAll(/\{\w+:([^{}]+)\}/g)].map(([, forms]) => forms.split('/').length);
/** Translations that lose a value, or whose words don't have the forms that their language counts with. */
const unfit = languages.flatMap((language) => {
  const forms = new Intl.PluralRules(language.replace('_', '-')).select(2) === 'few' ? 3 : 2;
  return Object.entries(read(language))
    .filter(([text, translation]) => {
      const isWhole = placeholdersOf(text) === placeholdersOf(translation);
      return !isWhole || wordForms(translation).some((count) => count !== forms);
    })
    .map(([, translation]) => `${language}: placeholders don't fit: ${JSON.stringify(translation)}`);
});
const count = Math.max(...[...missing.values()].map((list) => list.length));

if (options.where !== undefined) {
  console.log([...(texts.get(options.where) ?? [])].join('\n'));
} else if (options.unused) {
  for (const language of languages) {
    const translation = read(language);
    const unused = Object.keys(translation).filter((text) => !texts.has(text));
    console.log(
      `${basename(fileOf(language))}: ${unused.length} unused${unused.map((text) => `\n  ${text}`).join('')}`,
    );
    if (options.remove)
      save(language, Object.fromEntries(Object.entries(translation).filter(([text]) => texts.has(text))));
  }
} else if (options.json) {
  const all = [...new Set([...missing.values()].flat())].sort();
  const lacking = (text) => languages.filter((language) => missing.get(language).includes(text));
  const record = all.map((text) => [text, Object.fromEntries(lacking(text).map((language) => [language, '']))]);
  console.log(JSON.stringify(Object.fromEntries(record), null, 2));
} else if (count === 0 && unfit.length === 0) {
  console.log(`All ${asked} texts are translated.`);
} else {
  for (const [language, list] of missing) {
    console.log(`${language}: ${list.length} of ${asked} texts missing`);
    if (list.length > 0)
      console.log(list.map((text) => `  ${JSON.stringify(text)}  ${[...texts.get(text)][0]}`).join('\n'));
  }
  if (unfit.length > 0) console.log(unfit.join('\n'));
  if (options.check) process.exitCode = 1;
}
