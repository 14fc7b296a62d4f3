import { FileAnswer, isRecord, Refusal } from '../../../standin/server/rules/call';
import { Router } from '../../../standin/server/router';
import type { PushChannel } from '../../../standin/server/push';
import { World } from '../../../standin/server/world/world';
import type { Plan } from '../steps';
import { changedParts } from '../changed-parts';
import type { Asked } from './line';

export interface Answer {
  status: number;
  headers: Record<string, string>;
  content: string | Uint8Array<ArrayBuffer>;
}

const json = { 'content-type': 'application/json; charset=utf-8' };

/** The sample server inside the page: each page has one of its own, which begins with the same data. */
export class SampleServer {
  readonly world: World;
  readonly key = 'administrator';
  /** What went wrong in the server itself. */
  readonly faults: string[] = [];
  private readonly router: Router;
  /** One to which nothing has happened. */
  private fresh: SampleServer | undefined;

  constructor(
    frozenAt: number,
    private readonly user: Plan['user'],
  ) {
    this.world = new World({ frozenAt });
    const place = user === 'administrator' ? 0 : 1;
    this.world.keys.add(this.world.users[place]!, this.key, 'Desktop client');
    const push = { accessToken: 'push', path: '/push', clients: 0 } as unknown as PushChannel;
    this.router = new Router(this.world, () => ({ address: location.origin, push }));
  }

  answer({ method, address, body }: Pick<Asked, 'method' | 'address' | 'body'>): Answer {
    try {
      const result = this.result(method, address, body);
      if (result instanceof FileAnswer) {
        const { content, headers, type } = result;
        const names = Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value] as const);
        return {
          status: 200,
          headers: { ...Object.fromEntries(names), 'content-type': type },
          content: content as string | Uint8Array<ArrayBuffer>,
        };
      }
      return { status: 200, headers: json, content: JSON.stringify(result ?? {}) };
    } catch (error) {
      const isRefusal = error instanceof Refusal;
      if (!isRefusal) this.faults.push(`${method} ${address.pathname}: ${String(error)}`);
      const content = isRefusal ? error.body : { message: 'Internal error of the stand-in server' };
      return { status: isRefusal ? error.status : 500, headers: json, content: JSON.stringify(content) };
    }
  }

  /** The address itself, and that of another object of its kind. */
  neighbours(address: string): string[] {
    const other = address.replace(/\d+$/, (id) => String(Number(id) + 1));
    if (other === address) return [address];
    const { length } = this.faults;
    const page = new URL(`/${other}.json`, location.origin);
    const isKnown = this.answer({ method: 'GET', address: page, body: null }).status === 200;
    this.faults.length = length;
    return isKnown ? [address, other] : [address];
  }

  /**
   * What is stored otherwise than at the beginning: records, and what the server now says to questions that the page has
   * asked, since not all of it lies in records.
   */
  changes(questions: readonly string[]): Record<string, string> {
    this.fresh ??= new SampleServer(this.world.clock.now(), this.user);
    const before = this.fresh.all(questions);
    const now = this.all(questions);
    const names = [...new Set([...before.keys(), ...now.keys()])].filter((name) => before.get(name) !== now.get(name));
    return Object.assign(
      {},
      ...names.sort().map((name) => changedParts(name, before.get(name), now.get(name))),
    ) as Record<string, string>;
  }

  private all(questions: readonly string[]): Map<string, string> {
    const { length } = this.faults;
    const answers = questions.map((question): [string, string] => {
      const { status, content } = this.answer({
        method: 'GET',
        address: new URL(question, location.origin),
        body: null,
      });
      return [`GET ${question}`, status === 200 && typeof content === 'string' ? content : String(status)];
    });
    this.faults.length = length;
    return new Map([...this.records(), ...answers]);
  }

  private records(): Map<string, string> {
    return new Map(
      this.router
        .stored()
        .flatMap(({ path, items }) => items.map((item) => [`${path} ${item.id}`, JSON.stringify(item)])),
    );
  }

  private result(method: string, address: URL, body: unknown): unknown {
    const user = this.world.keys.userOf(`X-VTX-API ${this.key}`, this.world.clock.now());
    if (!user) throw new Refusal(401, { message: 'Unauthorized' });
    const sent: unknown = typeof body === 'string' && body !== '' ? JSON.parse(body) : undefined;
    return this.router.answer({
      method,
      path: decodeURIComponent(address.pathname),
      ids: [],
      query: address.searchParams,
      user,
      world: this.world,
      notes: [],
      body: isRecord(sent) ? sent : { data: sent },
    });
  }
}
