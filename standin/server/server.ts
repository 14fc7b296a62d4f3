import { randomBytes } from 'node:crypto';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { createServer as createSecureServer } from 'node:https';
import type { AddressInfo } from 'node:net';
import { makeCertificate } from './certificate';
import { Control, emptied, type Switch } from './control';
import { controlAnswer } from './control-endpoint';
import { PushChannel } from './push';
import { FileAnswer, isRecord, Refusal, type Body, type Call } from './rules/call';
import { Router } from './router';
import { publicFile } from './subjects/pictures';
import type { User } from './world/records';
import { World, type WorldOptions } from './world/world';

export interface ServerOptions extends WorldOptions {
  /** A free one by default. */
  port?: number;
  https?: boolean;
  /** API keys of the administrator and the operator, for a launcher that keeps them; new ones by default. */
  keys?: [administrator: string, operator: string];
}

export interface StandinServer {
  /** "http://127.0.0.1:41234" */
  address: string;
  keys: { administrator: string; operator: string };
  controlToken: string;
  fingerprint: string | undefined;
  world: World;
  control: Control;
  push: PushChannel;
  close(): Promise<void>;
}

const newKey = (): string => randomBytes(32).toString('hex');
const pause = (milliseconds: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, milliseconds));

async function readBody(request: IncomingMessage): Promise<unknown> {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part as Buffer);
  const content = Buffer.concat(parts);
  if (content.length === 0) return undefined;
  // uploads arrive as forms; their answers look at the raw text
  if (!/json/.test(request.headers['content-type'] ?? 'json')) return { raw: content.toString('latin1') };
  try {
    return JSON.parse(content.toString('utf8')) as unknown;
  } catch {
    throw new Refusal(400, { message: 'The body is no JSON text' });
  }
}

/** The page may come from a file, a development server or this one; the key is what protects the answers. */
function allowOrigin(request: IncomingMessage, response: ServerResponse): void {
  response.setHeader('Access-Control-Allow-Origin', request.headers.origin ?? '*');
  response.setHeader('Access-Control-Allow-Credentials', 'true');
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST');
  response.setHeader('Access-Control-Allow-Headers', request.headers['access-control-request-headers'] ?? '*');
  response.setHeader('Cache-Control', 'no-store');
}

function send(response: ServerResponse, status: number, answer: unknown, setting?: Switch): void {
  response.statusCode = status;
  if (answer instanceof FileAnswer) {
    for (const [name, value] of Object.entries(answer.headers)) response.setHeader(name, value);
    response.setHeader('Content-Type', answer.type);
    response.end(answer.content);
    return;
  }
  response.setHeader('Content-Type', 'application/json; charset=utf-8');
  const text = JSON.stringify(setting?.empty ? emptied(answer) : (answer ?? {}));
  response.end(setting?.malformed ? text.slice(0, Math.ceil(text.length / 2)) : text);
}

function queryRecord(query: URLSearchParams): Record<string, string | string[]> {
  return Object.fromEntries(
    [...new Set(query.keys())].map((key) => {
      const values = query.getAll(key);
      return [key, values.length > 1 || key.endsWith('[]') ? values : (values[0] ?? '')];
    }),
  );
}

export async function startServer(options: ServerOptions = {}): Promise<StandinServer> {
  const world = new World(options);
  const control = new Control();
  const push = new PushChannel(newKey());
  const controlToken = newKey();
  const [administrator, operator] = options.keys ?? [newKey(), newKey()];
  const users = new Map<string, User | undefined>([
    [`X-VTX-API ${administrator}`, world.users[0]],
    [`X-VTX-API ${operator}`, world.users[1]],
  ]);
  const router = new Router(world, () => ({ address, push }));

  const answer = async (
    call: Omit<Call, 'body' | 'collections'>,
    body: unknown,
    setting?: Switch,
  ): Promise<unknown> => {
    if (setting?.status !== undefined && (setting.status >= 400 || setting.body !== undefined)) {
      throw new Refusal(
        setting.status,
        isRecord(setting.body) ? setting.body : { message: 'The server was told to fail' },
      );
    }
    if (setting?.body !== undefined) return setting.body;
    // a bare list is what the commands for the monitoring core arrive as
    const record: Body = isRecord(body) ? body : { data: body };
    return router.answer({ ...call, body: record });
  };

  const handle = async (request: IncomingMessage, response: ServerResponse): Promise<void> => {
    const began = Date.now();
    const url = new URL(request.url ?? '/', 'http://localhost');
    const method = request.method ?? 'GET';
    allowOrigin(request, response);
    if (method === 'OPTIONS') return void response.writeHead(204).end();
    const file = publicFile(url.pathname);
    if (file) return send(response, 200, file);
    let body: unknown;
    try {
      body = await readBody(request);
      if (url.pathname.startsWith('/_control/')) {
        if (request.headers['x-control-token'] !== controlToken)
          throw new Refusal(401, { message: 'Wrong control token' });
        return send(response, 200, controlAnswer(url, isRecord(body) ? body : {}, { control, push, world }));
      }
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return send(response, error.status, error.body);
    }
    const user = users.get(request.headers.authorization ?? '');
    const path = decodeURIComponent(url.pathname);
    const notes: string[] = [];
    const setting = control.take(method, path);
    if (setting?.delay) await pause(setting.delay);
    let status = setting?.status ?? 200;
    let result: unknown;
    try {
      if (!user) throw new Refusal(401, { message: 'Unauthorized' });
      result = await answer({ method, path, ids: [], query: url.searchParams, user, world, notes }, body, setting);
    } catch (error) {
      if (!(error instanceof Refusal)) notes.push(String(error instanceof Error ? error.stack : error));
      status = error instanceof Refusal ? error.status : 500;
      result = error instanceof Refusal ? error.body : { message: 'Internal error of the stand-in server' };
    }
    if (setting?.reverse) await control.turn(setting);
    control.record({
      time: new Date(began).toISOString(),
      method,
      path,
      query: queryRecord(url.searchParams),
      headers: request.headers,
      body,
      user: user && `${user.firstname} ${user.lastname}`,
      status: setting?.drop ? 0 : status,
      milliseconds: Date.now() - began,
      notes,
    });
    if (setting?.drop) return void request.socket.destroy();
    send(response, status, result, setting);
  };

  const listener = (request: IncomingMessage, response: ServerResponse): void => {
    handle(request, response).catch((error: unknown) => {
      process.stderr.write(`${String(error instanceof Error ? error.stack : error)}\n`);
      request.socket.destroy();
    });
  };
  const certificate = options.https ? makeCertificate() : undefined;
  const server = certificate ? createSecureServer(certificate, listener) : createServer(listener);
  server.on('upgrade', (request, socket, head) => push.upgrade(request, socket, head));
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(options.port ?? 0, '127.0.0.1', resolve);
  });
  const address = `${certificate ? 'https' : 'http'}://127.0.0.1:${(server.address() as AddressInfo).port}`;

  return {
    address,
    keys: { administrator, operator },
    controlToken,
    fingerprint: certificate?.fingerprint,
    world,
    control,
    push,
    close: () =>
      new Promise((resolve) => {
        control.clear();
        push.close();
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}
