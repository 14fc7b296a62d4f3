import { BehaviorSubject, Observable } from 'rxjs';

/** In Unix seconds. */
export interface TimeRange {
  start: number;
  end: number;
}

export const wholeSeconds = ({ start, end }: TimeRange): TimeRange => ({
  start: Math.floor(start),
  end: Math.floor(end),
});

/** Ranges that differ by a second or less are the same: rounding moves them by that much on every way. */
export const isSameRange = (one: TimeRange, other: TimeRange): boolean =>
  Math.abs(one.start - other.start) <= 1 && Math.abs(one.end - other.end) <= 1;

export const isSet = ({ start, end }: TimeRange): boolean => start > 0 && end > 0;

/**
 * Lets the drawings of one page follow each other over one stream. Each reports the range it shows; the stream carries
 * only ranges that differ from the last one, so that an answer to a published range is never published again.
 */
export class LinkedTimeRange {
  private readonly published = new BehaviorSubject<TimeRange>({ start: 0, end: 0 });
  /** Starts with a range of zeros, which everybody ignores. */
  readonly range$: Observable<TimeRange> = this.published.asObservable();
  private reported: TimeRange | undefined;
  private linked = true;

  get isLinked(): boolean {
    return this.linked;
  }

  /** Linking again brings all drawings to the range that was reported last. */
  set isLinked(linked: boolean) {
    this.linked = linked;
    if (linked && this.reported) this.publish(this.reported);
  }

  report(range: TimeRange): void {
    this.reported = range;
    if (this.linked) this.publish(range);
  }

  private publish(range: TimeRange): void {
    if (isSet(range) && !isSameRange(range, this.published.value)) this.published.next(range);
  }
}
