import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { constantFrom, nat } from 'fast-check';
import { lastValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { ServerRequests } from '../../shared/requests';
import { AuthService } from '../../shared/session/auth.service';
import { UserHandover } from '../../shared/session/user-handover.service';
import { happening, SlowServer, tryOrders } from '../../testing/orders';
import { setUpPage, testServer } from '../../testing/page-testing';

/** Here users are called as their keys. */
const userOf = (request: HttpRequest<unknown>): string => request.headers.get('Authorization')!.split(' ').at(-1)!;

class SharedDesk {
  readonly server = new SlowServer(setUpPage({ signedIn: false }).http, (request) => ({
    user: { id: userOf(request) },
  }));
  private readonly auth = TestBed.inject(AuthService);
  private readonly requests = TestBed.inject(ServerRequests);
  /** Who has set something off, and in whose name a step of it went out. */
  readonly steps = new Set<string>();

  signIn(key: string): void {
    this.auth.login(testServer, key, false).subscribe();
  }

  async work(kind: 'read' | 'write'): Promise<void> {
    const [, user] = this.auth.identity.split(' ');
    for (let step = 0; user && step < 3; step++) {
      const path = `/work-of/${user}.json`;
      const request = kind === 'read' ? this.requests.read(path) : this.requests.write(path, {});
      await lastValueFrom(request, { defaultValue: undefined });
    }
  }

  /** All that goes on by promises is through. */
  async settle(): Promise<void> {
    for (let turn = 0; turn < 20; turn++) await Promise.resolve();
    for (const { request } of this.server.open) {
      const [, owner] = /work-of\/(\w+)/.exec(request.request.url) ?? [];
      if (owner) this.steps.add(`${owner} as ${userOf(request.request)}`);
    }
  }
}

type World = { desk: SharedDesk };

it('lets nobody go on with what another user has set off, in whatever order things happen', () =>
  tryOrders<World>({
    open: () => {
      vi.useFakeTimers();
      return { desk: new SharedDesk() };
    },
    happenings: [
      happening<World, string>('sign in', constantFrom('ann', 'ben'), ({ desk }, key) => desk.signIn(key)),
      happening<World, 'read' | 'write'>('work', constantFrom('read', 'write'), ({ desk }, kind) => {
        void desk.work(kind);
      }),
      ...[1, 2].map(() =>
        happening<World, number>(
          'answer',
          nat(9),
          ({ desk }, place) => desk.server.answer(place),
          ({ desk }) => desk.server.open.length > 0,
        ),
      ),
      happening<World, number>('wait', nat(2), async ({ desk }, time) => {
        await desk.settle();
        vi.advanceTimersByTime(time);
        await desk.settle();
      }),
    ],
    finish: async ({ desk }) => {
      await desk.settle();
      vi.advanceTimersByTime(1);
      await desk.settle();
      expect([...desk.steps].filter((step) => !['ann as ann', 'ben as ben'].includes(step))).toEqual([]);
      // Else nobody would be told anything any more
      expect(TestBed.inject(UserHandover).isNow).toBe(false);
    },
    clear: () => TestBed.resetTestingModule(),
  }));
