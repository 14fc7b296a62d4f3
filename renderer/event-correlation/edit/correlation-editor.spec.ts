import { HttpRequest } from '@angular/common/http';
import { createEnvironmentInjector, EnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { constant } from 'fast-check';
import { afterEach, expect, it, vi } from 'vitest';
import { FormDrafts } from '../../shared/forms/drafts/form-drafts.service';
import { LateSaves } from '../../shared/requests';
import { answers, happening, SlowServer, tryOrders } from '../../testing/orders';
import { type PageTest, setUpPage } from '../../testing/page-testing';
import type { EvcTree } from '../eventcorrelations.records';
import { itemsOf } from '../tree/evc-tree';
import { sampleTree, virtualService } from '../tree/sample-tree';
import { CorrelationEditor } from './correlation-editor';

/** A tree whose name tells all changes that are in it. */
const treeWith = (changes: readonly string[], id = '20'): EvcTree =>
  sampleTree({ id, below: [1], service: { ...virtualService(id).service, servicename: changes.join(' ') } });
const changesIn = ([, top]: EvcTree): string[] => itemsOf(top)[0]!.service.servicename.split(' ');

class Correlation {
  stored = ['first'];
  /** What the user has changed, and not given up. */
  wanted: string[] = [];
  private changes = 0;
  /** The server gives the tree another id with each save. */
  private id = 20;
  /** What the user has saved over, knowing that it is somebody else's. */
  private overruled: string[] = [];
  /** What was replaced without a word. */
  readonly lost: string[] = [];
  readonly server: SlowServer;
  private injector = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  editor: CorrelationEditor | undefined;

  constructor({ http }: PageTest) {
    this.server = new SlowServer(http, (request) => this.answerTo(request));
    this.come();
  }

  private answerTo({ method, body }: HttpRequest<unknown>) {
    if (method === 'POST') {
      const sent = changesIn((body as { evcTree: EvcTree }).evcTree);
      this.lost.push(...this.stored.filter((change) => ![...sent, ...this.overruled].includes(change)));
      this.stored = sent;
      this.id++;
    }
    return { evcTree: treeWith(this.stored, `${this.id}`), servicetemplates: [] };
  }

  /** The save that is on its way, or -1. */
  get write(): number {
    return this.server.open.findIndex(({ request }) => request.request.method === 'POST');
  }

  get shown(): CorrelationEditor | undefined {
    return this.editor?.correlation.value() && this.editor;
  }

  come(): void {
    this.leave();
    this.injector = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    this.editor = runInInjectionContext(
      this.injector,
      () =>
        new CorrelationEditor(
          () => 7,
          () => this.leave(),
        ),
    );
    this.editor.correlation.load();
  }

  leave(): void {
    if (this.editor) this.injector.destroy();
    this.editor = undefined;
  }

  change(): void {
    const change = `own${++this.changes}`;
    this.wanted.push(change);
    this.shown!.change(treeWith([...changesIn(this.shown!.tree()), change]));
  }

  /** What the server has to look at first. */
  private readonly late: ReturnType<CorrelationEditor['later']>[] = [];

  get isLateUnderWay(): boolean {
    return this.late.length > 0;
  }

  ask(): void {
    this.late.push(this.shown!.later());
  }

  changeLate(): void {
    const change = `late${++this.changes}`;
    this.wanted.push(change);
    this.late.shift()!((tree) => treeWith([...changesIn(tree), change]));
    TestBed.inject(LateSaves).tell();
  }

  save(): void {
    if (this.shown!.isOvertaken()) this.overruled = this.stored;
    this.shown!.save();
  }

  giveUp(): void {
    if (!this.shown!.saving()) this.wanted = [];
    this.shown!.giveUp();
  }

  others(): void {
    this.stored = [...this.stored, `other${++this.changes}`];
  }
}

afterEach(() => void vi.useRealTimers());

it('lays a change that comes late over what was saved since', () => {
  vi.useFakeTimers();
  const correlation = new Correlation(setUpPage());
  correlation.server.answerAll();
  correlation.ask();
  correlation.leave();
  correlation.come();
  correlation.server.answerAll();
  correlation.change();
  correlation.save();
  correlation.server.answerAll();
  correlation.changeLate();
  correlation.come();
  correlation.server.answerAll();
  expect(changesIn(correlation.editor!.tree())).toEqual(['first', 'own1', 'late2']);
  correlation.leave();
});

it('loses no change of the user, and none of others without a word, in every order', async () => {
  vi.useFakeTimers();
  const page = setUpPage();
  const any = constant('');
  const isShown = ({ shown }: Correlation): boolean => shown !== undefined;
  await tryOrders<Correlation>({
    open: () => new Correlation(page),
    happenings: [
      happening('change', any, (correlation) => correlation.change(), isShown),
      happening('save', any, (correlation) => correlation.save(), isShown),
      happening('save', any, (correlation) => correlation.save(), isShown),
      happening('ask', any, (correlation) => correlation.ask(), isShown),
      happening(
        'late change',
        any,
        (correlation) => correlation.changeLate(),
        ({ isLateUnderWay }) => isLateUnderWay,
      ),
      happening('load again', any, ({ shown }) => shown!.correlation.load(), isShown),
      happening(
        'Back',
        any,
        (correlation) => {
          correlation.giveUp();
          correlation.leave();
        },
        isShown,
      ),
      happening(
        'leave',
        any,
        (correlation) => correlation.leave(),
        ({ editor }) => editor !== undefined,
      ),
      happening(
        'come back',
        any,
        (correlation) => correlation.come(),
        ({ editor }) => editor === undefined,
      ),
      happening(
        'others change',
        any,
        (correlation) => correlation.others(),
        ({ server }) => server.open.length === 0,
      ),
      happening(
        'the connection dies',
        any,
        ({ server, write }) => server.forget(write),
        ({ write }) => write >= 0,
      ),
      // A save whose question for the stored tree fails goes out all the same
      ...answers<Correlation>((_, { method }) => method === 'POST'),
    ],
    finish: (correlation) => {
      correlation.server.answerAll();
      vi.advanceTimersByTime(30_000);
      const isBack = !correlation.editor;
      if (isBack) correlation.come();
      correlation.server.answerAll();
      const editor = correlation.editor!;
      const shown = changesIn(editor.tree());
      if (isBack) expect(editor.hasUnsavedChanges()).toBe(shown.join() !== correlation.stored.join());
      expect([...correlation.stored, ...shown]).toEqual(expect.arrayContaining(correlation.wanted));
      correlation.save();
      correlation.server.answerAll();
      const unseen = correlation.stored.filter((change) => !shown.includes(change));
      if (editor.isOvertaken()) expect(unseen.join()).toContain('other');
      else expect(correlation.stored).toEqual(shown);
      expect(correlation.lost).toEqual([]);
    },
    clear: (correlation) => {
      correlation.server.answerAll();
      correlation.leave();
      TestBed.inject(FormDrafts).drop('/eventcorrelation_module/eventcorrelations/editCorrelation/7');
    },
  });
});
