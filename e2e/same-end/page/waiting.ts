import { isAtEase, type Manner } from '../manners';
import type { Changes } from './changes';
import type { PageClock } from './clock';
import type { Line } from './line';
import type { Saves } from './saves';

/** Nobody is quicker than this between two steps. */
export const breath = 250;
const reaction = 150;
/** A page that has asked for nothing for so long is at rest. */
const quiet = 1000;
/** What still changes after so long doesn't come from the last steps. */
const atLast = 15_000;
const patience = 40_000;
/** Cards of a large chart are hundreds of events, each of which keeps a busy page for a while. */
const patienceWithBusyPage = 180_000;

/** A step that can't be done, and what was in its way. */
export class Stuck extends Error {}

/** How somebody waits for the page, and for what. */
export class Waiting {
  constructor(
    private readonly manner: Manner,
    private readonly around: { clock: PageClock; line: Line; changes: Changes; saves: Saves },
  ) {}

  get isAtEase(): boolean {
    return isAtEase(this.manner);
  }

  async rest(): Promise<void> {
    const { clock, line, saves } = this.around;
    const start = clock.elapsed;
    const end = start + patience;
    const isBusy = (): boolean =>
      line.underWay > 0 || saves.isCoreAtWork || clock.elapsed - Math.max(start, line.lastChange) < quiet;
    while (isBusy() && clock.elapsed < end) await clock.pass(50);
  }

  /** Whoever is in a hurry goes on with what is there. */
  async ifAtEase(): Promise<void> {
    if (this.isAtEase) await this.rest();
  }

  /** From now on all is quick, so that what the page asks by itself doesn't go on for ever. */
  async comeToRest(): Promise<void> {
    const { clock, line } = this.around;
    const end = clock.elapsed + patience;
    while (line.underWay > 0 && clock.elapsed < end) await clock.pass(50);
    line.isQuick = true;
    clock.burden = undefined;
    await clock.pass(atLast);
    await this.rest();
  }

  /** Lets time pass until something is there. */
  async until<Found>(what: string, find: () => Found | undefined): Promise<Found> {
    const { clock, changes } = this.around;
    const end = clock.elapsed + (clock.burden ? patienceWithBusyPage : patience);
    let known = '';
    for (;;) {
      // To look costs much more than most events
      const state = `${changes.count} ${Math.floor(clock.elapsed / 500)}`;
      const found = state === known ? undefined : find();
      if (found !== undefined) return found;
      known = state;
      if (clock.elapsed > end || clock.nextTime === Infinity) throw new Stuck(what);
      await clock.step();
    }
  }

  /** Nobody acts in the moment in which something comes, and by then it can look otherwise. */
  async reachFor<Found>(what: string, find: () => Found | undefined): Promise<Found> {
    await this.until(what, find);
    await this.around.clock.pass(reaction);
    return this.until(what, find);
  }
}
