import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { constant, constantFrom } from 'fast-check';
import { expect, it, vi } from 'vitest';
import { MultiSelectComponent } from '../../shared/controls';
import { answers, happening, SlowServer, tryOrders } from '../../testing/orders';
import { setUpPage } from '../../testing/page-testing';
import { entryOf, pressEntry } from '../../testing/press-entry';
import { RotationsEditComponent } from './rotations-edit.component';

/** The maps of each container. */
const offers: Readonly<Record<string, readonly number[]>> = { 1: [1, 2, 3], 2: [3, 4] };
const stored = {
  name: 'Wall',
  interval: 90,
  containers: [{ id: 1 }, { id: 2 }],
  maps: [4, 2, 3, 1].map((id) => ({ id })),
};
const optionsOf = (keys: readonly number[]) =>
  [...new Set(keys)].sort().map((key) => ({ key, value: `Number ${key}` }));

/** Somebody who moves a rotation about, and chooses among the maps that are offered there. */
class Desk {
  /** In the order of choosing, wherever that was. */
  private wanted = stored.maps.map(({ id }) => id);
  private fixture!: ComponentFixture<RotationsEditComponent>;

  constructor(readonly server: SlowServer) {
    this.open();
  }

  private get form() {
    return this.fixture.componentInstance['form'];
  }

  private get maps(): MultiSelectComponent<number> {
    return this.fixture.debugElement.queryAll(By.directive(MultiSelectComponent)).at(-1)!
      .componentInstance as MultiSelectComponent<number>;
  }

  get isReady(): boolean {
    return this.form.ready();
  }

  open(): void {
    this.fixture?.destroy();
    this.fixture = TestBed.createComponent(RotationsEditComponent);
    this.fixture.componentRef.setInput('id', '5');
    this.fixture.autoDetectChanges();
  }

  move(containers: readonly number[]): void {
    this.form.use();
    this.form.change({ container_id: [...containers] });
  }

  /** Nobody chooses before the maps are there. */
  async press(map: number): Promise<void> {
    await this.rest();
    if (!entryOf(this.maps, map)) return;
    this.form.use();
    const others = this.wanted.filter((other) => other !== map);
    this.wanted = this.wanted.includes(map) ? others : [...others, map];
    pressEntry(this.maps, map);
  }

  async rest(): Promise<void> {
    for (let times = 0; times < 3; times++) {
      this.server.answerAll();
      await vi.advanceTimersByTimeAsync(600);
      TestBed.tick();
    }
  }

  async finish(): Promise<void> {
    await this.rest();
    this.move([1, 2]);
    await this.rest();
    expect(this.form.record().Map).toEqual(this.wanted);
  }

  clear(): void {
    this.server.answerAll();
    this.form.discard();
    this.fixture.destroy();
  }
}

it('leaves the maps of a rotation their order, wherever it is moved, also when its form is left on the way', async () => {
  const { http } = setUpPage();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const answerTo = ({ url, params }: { url: string; params: { getAll(name: string): string[] | null } }): object => {
    if (url.includes('loadContainers')) return { containers: optionsOf([1, 2]) };
    if (url.includes('loadMaps'))
      return { maps: optionsOf((params.getAll('containerIds[]') ?? []).flatMap((id) => offers[id]!)) };
    return { rotation: stored, requiredContainers: [], areContainersChangeable: true };
  };
  await tryOrders<Desk>({
    open: () => new Desk(new SlowServer(http, answerTo)),
    happenings: [
      ...answers<Desk>(() => false),
      happening(
        'it is moved to',
        constantFrom([], [1], [2], [1, 2]),
        (desk, containers) => desk.move(containers),
        (desk) => desk.isReady,
      ),
      happening(
        'the user presses',
        constantFrom(1, 2, 3, 4),
        (desk, map) => desk.press(map),
        (desk) => desk.isReady,
      ),
      happening('leaves and comes back', constant(null), (desk) => desk.open()),
      happening('time passes', constant(null), (desk) => desk.rest()),
    ],
    finish: (desk) => desk.finish(),
    clear: (desk) => desk.clear(),
  });
});
