const span = 10 * 60 * 1000;
const limit = 3;

/** Whether a page is loaded again by itself, given the times of its crashes, the newest included. */
export const mayLoadAgain = (crashes: readonly number[], now: number): boolean =>
  crashes.filter((time) => now - time < span).length <= limit;
