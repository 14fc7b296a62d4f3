import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Control, Switch } from './control';
import { controlAnswer } from './control-endpoint';
import { allowOrigin, queryRecord, readablePath, readBody, send } from './exchange';
import type { PushChannel } from './push';
import type { Router } from './router';
import { isRecord, Refusal, type Body, type Call } from './rules/call';
import { publicFile } from './subjects/shell/pictures';
import type { World } from './world/world';

interface Parts {
  control: Control;
  controlToken: string;
  push: PushChannel;
  router: Router;
  world: World;
}

const pause = (milliseconds: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** Takes a request through its stages: pictures, control endpoint, log, switches, key, answer. */
export class RequestHandler {
  constructor(private readonly parts: Parts) {}

  async handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(request.url ?? '/', 'http://localhost');
    allowOrigin(request, response);
    if (request.method === 'OPTIONS') return void response.writeHead(204).end();
    const file = publicFile(url.pathname);
    if (file) return send(response, 200, file);
    try {
      const body = await readBody(request);
      if (url.pathname.startsWith('/_control/')) send(response, 200, this.control(request, url, body));
      else await this.serve(request, response, url, body);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      send(response, error.status, error.body);
    }
  }

  private control(request: IncomingMessage, url: URL, body: unknown): unknown {
    if (request.headers['x-control-token'] !== this.parts.controlToken) {
      throw new Refusal(401, { message: 'Wrong control token' });
    }
    return controlAnswer(url, isRecord(body) ? body : {}, this.parts);
  }

  private async serve(request: IncomingMessage, response: ServerResponse, url: URL, body: unknown): Promise<void> {
    const { control, world } = this.parts;
    const began = Date.now();
    const method = request.method ?? 'GET';
    const path = readablePath(url.pathname);
    const user = world.keys.userOf(request.headers.authorization, world.clock.now());
    // logged before it is answered, so that tests see requests whose answers are held back
    const entry = control.record({
      time: new Date(began).toISOString(),
      method,
      path,
      query: queryRecord(url.searchParams),
      headers: request.headers,
      body,
      user: user && `${user.firstname} ${user.lastname}`,
      notes: [],
    });
    const setting = control.take(method, path);
    if (setting?.delay) await pause(setting.delay);
    let status = setting?.status ?? 200;
    let result: unknown;
    try {
      if (!user) throw new Refusal(401, { message: 'Unauthorized' });
      const query = url.searchParams;
      result = this.answer({ method, path, ids: [], query, user, world, notes: entry.notes }, body, setting);
    } catch (error) {
      const isRefusal = error instanceof Refusal;
      if (!isRefusal) entry.notes.push(String(error instanceof Error ? error.stack : error));
      status = isRefusal ? error.status : 500;
      result = isRefusal ? error.body : { message: 'Internal error of the stand-in server' };
    }
    if (setting?.reverse) await control.turn(setting);
    entry.milliseconds = Date.now() - began;
    if (setting?.drop) return void request.socket.destroy();
    entry.status = status;
    send(response, status, result, setting);
  }

  private answer(
    call: Omit<Call, 'body' | 'collections' | 'ending'>,
    body: unknown,
    setting: Switch | undefined,
  ): unknown {
    if (setting?.status !== undefined && setting.status >= 400) {
      throw new Refusal(setting.status, isRecord(setting.body) ? setting.body : { message: 'Told to fail' });
    }
    if (setting?.body !== undefined) return setting.body;
    // a bare list is what the commands for the monitoring core arrive as
    const record: Body = isRecord(body) ? body : { data: body };
    return this.parts.router.answer({ ...call, body: record });
  }
}
