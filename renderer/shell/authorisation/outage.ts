import { isServerAway } from '../../shared/requests';
import { pageReturns } from '../../shared/time';

/** One lost answer among good ones is no outage. */
const shortestOutage = 10_000;

/** Tells the open page when the server is back: what it shows is from before. */
export class Outage {
  private since = 0;

  /** Of each answer, and of each failure (0: there was no answer). */
  note(status: number): void {
    if (isServerAway(status)) {
      this.since ||= Date.now();
      return;
    }
    const isOver = this.since > 0 && Date.now() - this.since >= shortestOutage;
    this.since = 0;
    // Whoever has asked takes his answer first
    if (isOver) queueMicrotask(pageReturns);
  }
}
