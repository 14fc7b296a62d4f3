import { build, type Plugin } from 'esbuild';
import { readFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium, type Browser, type BrowserContext, type Page } from 'playwright';
import { findChromium, sandboxFlags } from '../../standin/desktop/chromium';
import { publicFile } from '../../standin/server/subjects/shell/pictures';
import type { Outcome, Plan } from './steps';

const here = fileURLToPath(new URL('.', import.meta.url));
/** `FRONT_END` names the folder of another build. */
const frontEnd = process.env['FRONT_END'] ?? join(here, '../../dist/renderer/browser');

const types: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
};

const nodeParts: Plugin = {
  name: 'node parts',
  setup: ({ onResolve }) => onResolve({ filter: /^(node:|ws$)/ }, () => ({ path: join(here, 'page/node-parts.ts') })),
};

async function pageScript(): Promise<string> {
  const result = await build({
    entryPoints: [join(here, 'page/main.ts')],
    bundle: true,
    write: false,
    format: 'iife',
    target: 'esnext',
    plugins: [nodeParts],
    logLevel: 'error',
  });
  return result.outputFiles[0]!.text;
}

/** What moves would be somewhere else on a busy machine, and nobody looks at the pictures. */
const stillness = `html { opacity: 0; }
*, *::before, *::after {
  transition: none !important; animation: none !important; scroll-behavior: auto !important; caret-color: transparent !important;
}`;

/** A page lives for less than a second: its scripts aren't worth being translated with care. */
const saving = ['--js-flags=--no-maglev,--no-turbofan'];

/** The front end's page waits with its own script until it has got clock, line and server. */
function preparePage(html: string): { page: string; script: string } {
  const script = /<script src="(main[^"]*)"[^>]*><\/script>/;
  const name = script.exec(html)?.[1];
  if (name === undefined) throw new Error('The built page has no main script');
  const page = html
    .replace(/<meta http-equiv="Content-Security-Policy"[^>]*>/, '')
    .replace(script, '')
    .replace('<title>', `<style>${stillness}</style><script src="slow-line.js"></script><title>`);
  return { page, script: `./${name}` };
}

/** Chromium with the built front end, in which each run has a page, a clock and a server of its own. */
export class Stage {
  private readonly files = new Map<string, { content: string | Buffer; type: string } | undefined>();

  private constructor(
    private readonly browser: Browser,
    private readonly server: Server,
    private readonly script: string,
  ) {}

  static async open(): Promise<Stage> {
    const { page, script } = preparePage(readFileSync(join(frontEnd, 'index.html'), 'utf8'));
    const ownScript = await pageScript();
    const server = createServer((request, response) => {
      const file = stage.file(new URL(request.url ?? '/', 'http://localhost').pathname);
      if (!file) return void response.writeHead(404).end();
      response.writeHead(200, { 'Content-Type': file.type, 'Cache-Control': 'max-age=86400, immutable' });
      response.end(file.content);
    });
    await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
    const browser = await chromium.launch({
      ...(findChromium() && { executablePath: findChromium()! }),
      args: [...sandboxFlags(), ...saving],
    });
    const stage = new Stage(browser, server, script);
    stage.files.set('/index.html', { content: page, type: 'text/html' });
    stage.files.set('/slow-line.js', { content: ownScript, type: 'text/javascript' });
    return stage;
  }

  async player(): Promise<Player> {
    const { port } = this.server.address() as AddressInfo;
    return Player.start(this.browser, `http://127.0.0.1:${port}/index.html`, this.script);
  }

  async close(): Promise<void> {
    await this.browser.close();
    this.server.close();
    this.server.closeAllConnections();
  }

  private file(path: string): { content: string | Buffer; type: string } | undefined {
    if (!this.files.has(path)) this.files.set(path, this.read(path));
    return this.files.get(path);
  }

  private read(path: string): { content: string | Buffer; type: string } | undefined {
    const picture = publicFile(path);
    if (picture) return { content: picture.content, type: picture.type };
    try {
      const type = types[extname(path)] ?? 'application/octet-stream';
      if (type !== 'text/javascript') return { content: readFileSync(join(frontEnd, path)), type };
      const text = readFileSync(join(frontEnd, path), 'utf8');
      return { content: text.replace(/import\(`(\.\/[^`]+)`\)/g, 'loadInTurn(() => import(`$1`))'), type };
    } catch {
      return undefined;
    }
  }
}

/** How long a run may really take: one that never ends is a fault of the page. */
const patience = 180_000;
/** Pages leave something behind in their browser process. */
const runsOfContext = 30;

/** Plays one run after the other, each in a fresh page. */
export class Player {
  private runs = 0;

  private constructor(
    private readonly browser: Browser,
    private readonly address: string,
    private readonly script: string,
    private context: BrowserContext,
    private page: Page,
  ) {}

  static async start(browser: Browser, address: string, script: string): Promise<Player> {
    const context = await newContext(browser);
    return new Player(browser, address, script, context, await context.newPage());
  }

  async play(plan: Omit<Plan, 'script'>): Promise<Outcome> {
    if (++this.runs % runsOfContext === 0) await this.renew();
    await this.page.goto(this.address);
    const outcome = this.page.evaluate(
      (whole) => (window as unknown as { play(plan: Plan): Promise<Outcome> }).play(whole),
      { ...plan, script: this.script },
    );
    let timer: NodeJS.Timeout | undefined;
    const limit = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error('The page never came to rest')), patience);
    });
    try {
      return await Promise.race([outcome, limit]);
    } catch (error) {
      outcome.catch(() => undefined);
      await this.renew();
      throw error;
    } finally {
      clearTimeout(timer);
    }
  }

  private async renew(): Promise<void> {
    await this.context.close();
    this.context = await newContext(this.browser);
    this.page = await this.context.newPage();
  }
}

const newContext = (browser: Browser): Promise<BrowserContext> =>
  browser.newContext({
    viewport: { width: 1400, height: 1600 },
    timezoneId: 'Europe/Berlin',
    locale: 'en-US',
    reducedMotion: 'reduce',
  });
