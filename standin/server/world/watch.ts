import { between, curve, type Random } from './random';

export interface StateChange {
  time: number;
  state: number;
  hard: boolean;
  attempt: number;
  /** Set for results that someone handed in; all others get the text of their check. */
  output?: string;
  longOutput?: string;
}

export interface Rhythm {
  start: number;
  now: number;
  end: number;
  problemsPerDay: number;
  /** The state numbers of a problem, the frequent ones more often. */
  states: number[];
  attempts: number;
  retry: number;
  /** A problem that began before now and stays. */
  lasting: boolean;
}

function addProblem(changes: StateChange[], random: Random, rhythm: Rhythm, time: number, length: number): number {
  const state = rhythm.states[between(random, 0, rhythm.states.length - 1)] ?? 1;
  changes.push({ time, state, hard: rhythm.attempts < 2, attempt: 1 });
  const hardAt = time + rhythm.retry * (rhythm.attempts - 1);
  if (length <= hardAt - time) {
    changes.push({ time: time + length, state: 0, hard: false, attempt: 1 });
    return time + length;
  }
  if (rhythm.attempts > 1) changes.push({ time: hardAt, state, hard: true, attempt: rhythm.attempts });
  const recovery = Math.max(time + length, hardAt + 60);
  changes.push({ time: recovery, state: 0, hard: true, attempt: 1 });
  return recovery;
}

/** Draws an object's whole life, past and to come; what it shows at a moment is read from it. */
export function drawLife(random: Random, rhythm: Rhythm): StateChange[] {
  const changes: StateChange[] = [
    { time: rhythm.start - between(random, 0, 90 * 86400), state: 0, hard: true, attempt: 1 },
  ];
  const lastingFrom = rhythm.lasting ? rhythm.now - between(random, 600, 5 * 86400) : Infinity;
  let time = rhythm.start;
  for (;;) {
    time += Math.ceil((-Math.log(1 - random()) * 86400) / rhythm.problemsPerDay) + 60;
    const length = Math.ceil(-Math.log(1 - random()) * 2400) + 30;
    if (time + length + 1800 > Math.min(rhythm.end, lastingFrom)) break;
    time = addProblem(changes, random, rhythm, time, length);
  }
  if (rhythm.lasting) addProblem(changes, random, rhythm, lastingFrom, rhythm.end - lastingFrom);
  return changes;
}

/** What the monitoring core knows of one host or service, its switches included. */
export class Watch {
  notifications = true;
  flapDetection = true;
  lastCommandCheck = 0;

  constructor(
    readonly seed: string,
    private changes: StateChange[],
    readonly interval: number,
  ) {}

  history(now: number): StateChange[] {
    return this.changes.slice(0, this.placeAt(now) + 1);
  }

  current(now: number): StateChange {
    const change = this.changes[this.placeAt(now)] ?? this.changes[0];
    if (!change) throw new Error(`${this.seed} has no state`);
    return change;
  }

  /** The time since which the object has been in its state, whatever the attempts in between. */
  since(now: number): number {
    let place = this.placeAt(now);
    const state = this.changes[place]?.state;
    while (place > 0 && this.changes[place - 1]?.state === state) place--;
    return this.changes[place]?.time ?? now;
  }

  isFlapping(now: number): boolean {
    let place = this.placeAt(now);
    let changes = 0;
    while (place > 0 && (this.changes[place]?.time ?? 0) > now - 3600) {
      if (this.changes[place]?.state !== this.changes[place - 1]?.state) changes++;
      place--;
    }
    return this.flapDetection && changes >= 5;
  }

  lastCheck(now: number): number {
    const phase = Math.floor(curve(this.seed, 0) * this.interval);
    const regular = Math.floor((now - phase) / this.interval) * this.interval + phase;
    return Math.max(regular, this.lastCommandCheck, this.current(now).time);
  }

  nextCheck(now: number): number {
    return this.lastCheck(now) + this.interval;
  }

  /** A result from outside: it stays until the next one, so that nobody's test is overtaken by the drawn life. */
  report(change: StateChange): void {
    this.changes = [...this.changes.slice(0, this.placeAt(change.time) + 1), change];
    this.lastCommandCheck = change.time;
  }

  private placeAt(time: number): number {
    let low = 0;
    let high = this.changes.length - 1;
    while (low < high) {
      const middle = Math.ceil((low + high) / 2);
      if ((this.changes[middle]?.time ?? Infinity) <= time) low = middle;
      else high = middle - 1;
    }
    return low;
  }
}
