import { createEnvironmentInjector, EnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { boolean, constant, nat } from 'fast-check';
import { expect, it, vi } from 'vitest';
import { answers, happening, SlowServer, tryOrders } from '../../testing/orders';
import { type PageTest, setUpPage } from '../../testing/page-testing';
import { ServerRequests } from '../requests';
import { NotyService } from '../toasts';
import { FormState } from './form-state';

/** What is optional here is given by the server alone. */
interface Plan {
  name: string;
  note: string;
  command: number | string;
  values: { id?: number; commandargument_id: number; value: string }[];
  people: { id: number | string; name?: string }[];
  rows: { id?: number; text: string }[];
}

const path = '/plans/edit/3.json';
const empty: Plan = { name: '', note: '', command: 0, values: [], people: [], rows: [] };

/** What a plan says, whatever the server has made of it. */
const contentOf = ({ command, values, people, rows, ...texts }: Plan) => ({
  ...texts,
  command: Number(command),
  values: values.map(({ value }) => value),
  people: people.map(({ id }) => Number(id)),
  rows: rows.map(({ text }) => text).sort(),
});

type Change = (plan: Plan, text: string, number: number) => void;

class Desk {
  /** What the user and a colleague have entered last. */
  readonly entered: Plan = { ...structuredClone(empty), name: 'Plan 0' };
  stored = structuredClone(this.entered);
  readonly server: SlowServer;
  form!: FormState<Plan>;
  private readonly forms: FormState<Plan>[] = [];
  private injector!: EnvironmentInjector;
  private count = 0;

  constructor({ http }: PageTest) {
    this.server = new SlowServer(http, ({ method, body }) => {
      if (method === 'POST') this.store(body as Plan);
      return structuredClone(this.stored);
    });
    this.open();
    // Little can happen before its record is there
    this.server.answerAll();
  }

  open(): void {
    this.injector = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    const requests = TestBed.inject(ServerRequests);
    const options = {
      fresh: () => structuredClone(empty),
      load: () => requests.read<Plan>(path),
      save: (plan: Plan) => requests.write(path, plan),
      saved: () => undefined,
      inseparable: [['command', 'values']] as const,
      fallback: '/plans/index',
    };
    this.form = runInInjectionContext(this.injector, () => new FormState<Plan>(options));
    this.forms.push(this.form);
    TestBed.tick();
  }

  leave(): void {
    this.injector.destroy();
  }

  /** Also by a form that was left. Whatever is stored between its question and its save is lost. */
  get isSaving(): boolean {
    return this.forms.some(({ saving }) => saving());
  }

  enter(change: Change, number: number): void {
    const text = `mine ${++this.count}`;
    const record = structuredClone(this.form.record());
    for (const plan of [record, this.entered]) change(plan, text, number);
    this.form.use();
    this.form.change(record);
  }

  /** With a press of the button. */
  save(): void {
    this.form.use();
    this.form.submit();
  }

  /** The connection ends: right after the save has reached the server, or before anything has. */
  saveUnheard(isDone: boolean): void {
    this.save();
    if (isDone) {
      this.server.answer(0);
      TestBed.tick();
      this.server.reach(0);
    }
    for (; this.isSaving; TestBed.tick()) this.server.lose(0);
  }

  enterElsewhere(change: Change): void {
    const text = `theirs ${++this.count}`;
    for (const plan of [this.stored, this.entered]) change(plan, text, 0);
    this.store(this.stored);
  }

  /** New rows get an id, those of arguments each time, and numbers become texts. */
  private store(plan: Plan): void {
    this.stored = {
      ...plan,
      command: String(plan.command),
      values: plan.values.map((value) => ({ ...value, id: ++this.count })),
      people: plan.people.map(({ id }) => ({ id: String(id), name: `Person ${id}` })),
      rows: plan.rows.map(({ id = ++this.count, text }) => ({ id, text })),
    };
  }
}

const ownRow = ({ rows }: Plan, number: number) =>
  rows.filter(({ text }) => text.startsWith('mine')).sort((one, other) => one.text.localeCompare(other.text))[number];

/** The user and a colleague never change the same. */
const users: Record<string, Change> = {
  name: (plan, _, number) => (plan.name = `Plan ${number}`),
  command: (plan, value, command) => Object.assign(plan, { command, values: [{ commandargument_id: command, value }] }),
  value: ({ values }, text) => values.forEach((value) => (value.value = text)),
  person: (plan, _, id) => {
    const others = plan.people.filter((person) => Number(person.id) !== id);
    plan.people = others.length < plan.people.length ? others : [...others, { id }];
  },
  'new row': ({ rows }, text) => rows.push({ text }),
  row: (plan, text, number) => Object.assign(ownRow(plan, number) ?? {}, { text }),
  'no row': (plan, _, number) => (plan.rows = plan.rows.filter((row) => row !== ownRow(plan, number))),
};
const colleagues: Record<string, Change> = {
  'their note': (plan, text) => (plan.note = text),
  'their row': ({ rows }, text) => rows.push({ text }),
};

const saveUnheard = happening<Desk, boolean>(
  'save without an answer',
  boolean(),
  (desk, isDone) => desk.saveUnheard(isDone),
  ({ form, isSaving }) => form.ready() && !isSaving,
);

const happenings = [
  ...Object.entries(users).map(([name, change]) =>
    happening<Desk, number>(
      name,
      nat(3),
      (desk, number) => desk.enter(change, number),
      ({ form }) => form.ready(),
    ),
  ),
  ...Object.entries(colleagues).map(([name, change]) =>
    happening<Desk, null>(
      name,
      constant(null),
      (desk) => desk.enterElsewhere(change),
      ({ isSaving }) => !isSaving,
    ),
  ),
  happening<Desk, null>(
    'save',
    constant(null),
    (desk) => desk.save(),
    ({ form, isSaving }) => form.ready() && !isSaving,
  ),
  saveUnheard,
  saveUnheard,
  happening<Desk, null>(
    'see what is stored',
    constant(null),
    ({ form }) => form.look(),
    ({ form, isSaving }) => form.unsure() && !isSaving,
  ),
  happening<Desk, null>('leave and come back', constant(null), (desk) => {
    desk.leave();
    desk.open();
  }),
  // A question before a save that fails holds it not back, whatever others have stored
  ...answers<Desk>((_, { method }) => method === 'POST'),
];

it('stores once what each has entered last, and never speaks of others who have changed the same', async () => {
  const page = setUpPage();
  const told = vi.spyOn(TestBed.inject(NotyService), 'genericInfo');
  // No press of the button is the second one of a double click
  let time = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => (time += 1000));
  await tryOrders({
    open: () => new Desk(page),
    happenings,
    finish: (desk) => {
      const { server } = desk;
      server.answerAll();
      desk.save();
      server.answerAll();
      expect(contentOf(desk.stored)).toEqual(contentOf(desk.entered));
      expect(told).not.toHaveBeenCalledWith(expect.stringContaining('Somebody else'));
      // Whoever comes back after a lost answer finds it stored
      desk.enter(users['new row']!, 0);
      desk.save();
      server.answer(0);
      TestBed.tick();
      server.reach(0);
      server.lose(0);
      desk.leave();
      desk.open();
      server.answerAll();
      expect([desk.form.resumed(), contentOf(desk.form.record())]).toEqual([false, contentOf(desk.entered)]);
    },
    clear: (desk) => {
      desk.server.answerAll();
      desk.form.discard();
      desk.leave();
      told.mockClear();
    },
  });
});
