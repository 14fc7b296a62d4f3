/** What can be otherwise for whoever does a series. */
export interface Way {
  /** Each request takes its own time. */
  isSlow?: boolean;
  /** Each event can keep the page for a while, and what has become due meanwhile comes in another order. */
  isBusy?: boolean;
  byKeyboard?: boolean;
}

export interface Manner extends Way {
  /** Gives it its moments: with the same one they come again. */
  seed: string;
  /** Of a slow line: only these requests take long. */
  late?: readonly string[];
}

/** By mouse, on a quick line and a computer that has nothing else to do. The other manners are held against it. */
export const plain: Manner = { seed: 'plain' };

/** Whoever has no need to hurry does each step once all is there. */
export const isAtEase = ({ isSlow, isBusy }: Way): boolean => !isSlow && !isBusy;

export const nameOf = ({ isSlow, isBusy, byKeyboard }: Way): string =>
  [isSlow && 'on a slow line', isBusy && 'on a busy computer', byKeyboard && 'by keyboard']
    .filter(Boolean)
    .join(' and ');
