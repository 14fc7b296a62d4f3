import { isServerAway } from '../../shared/requests';
import { pageReturns } from '../../shared/time';

/** One lost answer among good ones is no outage, nor is one part of the server that is always away. */
const shortestOutage = 10_000;
const fewestAddresses = 2;

/** Tells the open page when the server is back: what it shows is from before. */
export class Outage {
  private since = 0;
  private readonly unanswered = new Set<string>();

  /** Of each answer, and of each failure (0: there was no answer). */
  note(status: number, address: string): void {
    if (isServerAway(status)) {
      this.since ||= Date.now();
      this.unanswered.add(address);
      return;
    }
    const isOver = this.unanswered.size >= fewestAddresses && Date.now() - this.since >= shortestOutage;
    this.since = 0;
    this.unanswered.clear();
    // Whoever has asked takes his answer first
    if (isOver) queueMicrotask(pageReturns);
  }
}
