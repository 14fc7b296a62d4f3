import type { HttpRequest } from '@angular/common/http';
import type { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { type ComponentFixture, getTestBed, TestBed } from '@angular/core/testing';
import {
  type Arbitrary,
  assert,
  type AsyncCommand,
  asyncModelRun,
  asyncProperty,
  commands,
  nat,
  stringify,
} from 'fast-check';

/** Something that can happen at any time: a choice of the user, an answer, a change by somebody else. */
type Happening<World extends object> = Arbitrary<AsyncCommand<World, World>>;

/** `value` is what differs from one time to the next, such as which of several elements. A failure tells both. */
export const happening = <World extends object, Value>(
  name: string,
  value: Arbitrary<Value>,
  happen: (world: World, value: Value) => void | Promise<void>,
  can: (world: World, value: Value) => boolean = () => true,
): Happening<World> =>
  value.map((picked) => ({
    check: (world) => can(world as World, picked),
    run: async (world) => {
      await happen(world, picked);
      TestBed.tick();
    },
    toString: () => `${name} ${stringify(picked)}`,
  }));

export interface Orders<World extends object> {
  /** What an order begins with. */
  open: () => World;
  /** One that stands here twice happens twice as often. */
  happenings: readonly Happening<World>[];
  /** Brings an order to its end, such as by answering all that is open, and says what must hold by then. */
  finish: (world: World) => void | Promise<void>;
  /** Runs also after a failure. */
  clear?: (world: World) => void;
}

const settings = (globalThis as { process?: { env: Readonly<Record<string, string>> } }).process?.env;

/** The same few hundred are tried each time; `ORDERS=20000 SEED=7` before the command looks for more. */
export const runs = { numRuns: Number(settings?.['ORDERS'] ?? 300), seed: Number(settings?.['SEED'] ?? 1) };

/** Milliseconds after which a test of the series is content with the orders tried so far: a busy machine would never be done. */
const longestSeries = settings?.['ORDERS'] ? Infinity : 15_000;
/** Of the real time, whatever a test does to the clock. */
const now = performance.now.bind(performance);

/** The test bed keeps each component until the end of the test: of thousands of orders these would fill the memory. */
function forgetDestroyed(): void {
  const bed = getTestBed() as unknown as { _activeFixtures: readonly ComponentFixture<unknown>[] };
  bed._activeFixtures = bed._activeFixtures.filter(({ componentRef }) => !componentRef.hostView.destroyed);
}

/** Lets things happen in random orders. One that fails is made as short as it gets, and stands in the message step by step. */
export const tryOrders = <World extends object>({ open, happenings, finish, clear }: Orders<World>): Promise<void> => {
  const end = now() + longestSeries;
  return assert(
    asyncProperty(
      commands([...happenings], { maxCommands: 30, size: 'max', disableReplayLog: true }),
      async (steps) => {
        if (now() > end) return;
        const world = open();
        try {
          await asyncModelRun(() => ({ model: world, real: world }), steps);
          await finish(world);
        } finally {
          clear?.(world);
          forgetDestroyed();
        }
      },
    ),
    runs,
  );
};

/** What the server says to a request: the body of its answer, or the status of a refusal. */
type Said = object | null | number;

/** The fake server of a page test, when each answer takes as long as the order wants. */
export class SlowServer {
  private waiting: { request: TestRequest; said?: Said }[] = [];

  constructor(
    private readonly http: HttpTestingController,
    /** Also does what the request asks for. */
    private readonly answerTo: (request: HttpRequest<unknown>) => Said,
    /** Hears of each one that is refused or lost; `said` is undefined when nothing was done. */
    private readonly failed: (request: HttpRequest<unknown>, said?: Said) => void = () => undefined,
  ) {}

  /** In the order in which they were sent. */
  get open(): readonly { request: TestRequest; said?: Said }[] {
    this.waiting = [...this.waiting, ...this.http.match(() => true).map((request) => ({ request }))];
    return (this.waiting = this.waiting.filter(({ request }) => !request.cancelled));
  }

  /** The server has done it, and its answer is still under way. */
  reach(place: number): void {
    const one = this.at(place);
    // An empty answer is one, too
    if (one.said === undefined) one.said = this.answerTo(one.request.request);
  }

  answer(place: number): void {
    this.reach(place);
    const { request, said } = this.take(place);
    if (typeof said === 'number') request.flush({}, { status: said, statusText: '' });
    else request.flush(said!);
  }

  /** Nothing was done, unless it has reached the server before. */
  refuse(place: number): void {
    const one = this.at(place);
    if (one.said === undefined) {
      this.failed(one.request.request);
      one.said = 500;
    }
    this.answer(place);
  }

  /** It may have been done or not: the client hears nothing. */
  lose(place: number): void {
    const { request, said } = this.take(place);
    this.failed(request.request, said);
    request.error(new ProgressEvent('error'));
  }

  /** The same without a word: only time tells the client. */
  forget(place: number): void {
    this.take(place);
  }

  answerAll(): void {
    for (let count = 0; this.open.length > 0; count++) {
      if (count > 999) throw new Error('Each answer brings another request, without end');
      this.answer(0);
      TestBed.tick();
    }
  }

  private at(place: number) {
    const { open } = this;
    return open[place % open.length]!;
  }

  private take(place: number) {
    const one = this.at(place);
    this.waiting = this.waiting.filter((other) => other !== one);
    return one;
  }
}

/** Answers in any order, refused and lost ones among them. */
export const answers = <World extends { server: SlowServer }>(
  canFail: (world: World, request: HttpRequest<unknown>) => boolean = () => true,
): readonly Happening<World>[] =>
  (['answer', 'answer', 'answer', 'reach', 'refuse', 'lose'] as const).map((way) =>
    happening<World, number>(
      way,
      nat(9),
      ({ server }, place) => server[way](place),
      (world, place) => {
        const { open } = world.server;
        const one = open[place % open.length];
        return !!one && ((way !== 'refuse' && way !== 'lose') || canFail(world, one.request.request));
      },
    ),
  );
