import { spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { request as requestPlainly, type IncomingMessage } from 'node:http';
import { request as requestSecurely } from 'node:https';
import { text } from 'node:stream/consumers';
import { fileURLToPath } from 'node:url';
import { createInterface } from 'node:readline';
import type { LogEntry, Switch } from '../../standin/server/control';

const program = fileURLToPath(new URL('../../dist/standin/server.mjs', import.meta.url));

interface Announcement {
  address: string;
  keys: { administrator: string; operator: string };
  controlToken: string;
  fingerprint?: string;
}

/** A stand-in server with sample data as a process of its own. */
export class SampleServer {
  private constructor(
    private readonly process: ChildProcess,
    private readonly announcement: Announcement,
  ) {}

  static async start(...parameters: string[]): Promise<SampleServer> {
    const child = spawn(process.execPath, [program, ...parameters], { stdio: ['ignore', 'pipe', 'inherit'] });
    const lines = createInterface({ input: child.stdout });
    const line = await Promise.race([
      once(lines, 'line').then(([first]) => String(first)),
      once(child, 'exit').then(() => Promise.reject(new Error('The stand-in server ended at its start'))),
    ]);
    return new SampleServer(child, JSON.parse(line) as Announcement);
  }

  get address(): string {
    return this.announcement.address;
  }
  get keys(): Announcement['keys'] {
    return this.announcement.keys;
  }
  get fingerprint(): string | undefined {
    return this.announcement.fingerprint;
  }

  /** The requests so far, of one path or of all. */
  async log(path?: string): Promise<LogEntry[]> {
    const query = path === undefined ? '' : `?path=${encodeURIComponent(path)}`;
    return ((await this.control(`log${query}`)) as { requests: LogEntry[] }).requests;
  }

  /** What the administrator is answered; nothing for a refusal. */
  async read(path: string): Promise<unknown> {
    const headers = { Authorization: `X-VTX-API ${this.keys.administrator}`, Connection: 'close' };
    const answer = await fetch(`${this.address}${path}?angular=true`, { headers });
    return answer.ok ? await answer.json() : undefined;
  }

  /** Somebody else saves something. */
  async save(path: string, body: object): Promise<void> {
    const headers = {
      Authorization: `X-VTX-API ${this.keys.administrator}`,
      Connection: 'close',
      'Content-Type': 'application/json',
    };
    const answer = await fetch(`${this.address}${path}?angular=true`, {
      method: 'POST',
      headers,
      body: JSON.stringify(body),
    });
    if (!answer.ok) throw new Error(`${path}: ${answer.status} ${await answer.text()}`);
  }

  /** Makes one path slow, failing or malformed. */
  async switch(setting: Switch): Promise<void> {
    await this.control('switch', setting);
  }

  async control(operation: string, body: object = {}): Promise<unknown> {
    const secure = this.address.startsWith('https:');
    const request = (secure ? requestSecurely : requestPlainly)(`${this.address}/_control/${operation}`, {
      method: 'POST',
      // A connection that is kept can end just when it is used again
      agent: false,
      headers: { 'X-Control-Token': this.announcement.controlToken, 'Content-Type': 'application/json' },
      // its certificate is of its own making
      ...(secure ? { rejectUnauthorized: false } : {}),
    });
    request.end(JSON.stringify(body));
    const [answer] = (await once(request, 'response')) as [IncomingMessage];
    const content = await text(answer);
    if (answer.statusCode !== 200) throw new Error(`${operation}: ${answer.statusCode} ${content}`);
    return JSON.parse(content) as unknown;
  }

  stop(): void {
    this.process.kill();
  }
}
