import { build, type Plugin } from 'esbuild';
import { readFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { publicFile } from '../../standin/server/subjects/shell/pictures';

const here = fileURLToPath(new URL('.', import.meta.url));
/** `FRONT_END` names the folder of another build. */
export const builtFrontEnd = process.env['FRONT_END'] ?? join(here, '../../dist/renderer/browser');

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
  content-visibility: visible !important; transition: none !important; animation: none !important; scroll-behavior: auto !important; caret-color: transparent !important;
}`;

/** The front end's page waits with its own script until it has got clock, line and server. */
function preparePage(html: string): { page: string; script: string } {
  const script = /<script src="(main[^"]*)"[^>]*><\/script>/;
  const name = script.exec(html)?.[1];
  if (name === undefined) throw new Error('The built page has no main script');
  const page = html
    .replace(/<meta http-equiv="Content-Security-Policy"[^>]*>/, '')
    .replace(script, '')
    .replace('<title>', `<style>${stillness}</style><script src="surroundings.js"></script><title>`);
  return { page, script: `./${name}` };
}

interface File {
  content: string | Buffer;
  type: string;
}

/** Hands out the built front end, with the script that surrounds it. */
export class FrontEnd {
  private readonly files = new Map<string, File | undefined>();

  private constructor(
    private readonly folder: string,
    private readonly server: Server,
    /** The front end's own script, which a page loads once all around it is ready. */
    readonly script: string,
  ) {}

  static async serve(folder: string): Promise<FrontEnd> {
    const { page, script } = preparePage(readFileSync(join(folder, 'index.html'), 'utf8'));
    const surroundings = await pageScript();
    const server = createServer((request, response) => {
      const file = frontEnd.file(new URL(request.url ?? '/', 'http://localhost').pathname);
      if (!file) return void response.writeHead(404).end();
      response.writeHead(200, { 'Content-Type': file.type, 'Cache-Control': 'max-age=86400, immutable' });
      response.end(file.content);
    });
    await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
    const frontEnd = new FrontEnd(folder, server, script);
    frontEnd.files.set('/index.html', { content: page, type: 'text/html' });
    frontEnd.files.set('/surroundings.js', { content: surroundings, type: 'text/javascript' });
    return frontEnd;
  }

  get address(): string {
    return `http://127.0.0.1:${(this.server.address() as AddressInfo).port}/index.html`;
  }

  stop(): void {
    this.server.close();
    this.server.closeAllConnections();
  }

  private file(path: string): File | undefined {
    if (!this.files.has(path)) this.files.set(path, publicFile(path) ?? this.read(path));
    return this.files.get(path);
  }

  private read(path: string): File | undefined {
    try {
      const type = types[extname(path)] ?? 'application/octet-stream';
      if (type !== 'text/javascript') return { content: readFileSync(join(this.folder, path)), type };
      const text = readFileSync(join(this.folder, path), 'utf8');
      return { content: text.replace(/import\(`(\.\/[^`]+)`\)/g, 'loadInTurn(() => import(`$1`))'), type };
    } catch {
      return undefined;
    }
  }
}
