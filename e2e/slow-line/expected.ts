/** What may rightly differ between a quick and a slow line, each with its reason. */

/** Runs begin at ten in the morning; what says a time of the minutes after it tells of the run, not of the data. */
const moments = /\b10:0\d(:\d\d)?\b/g;

export const withoutMoments = (line: string): string => line.replace(moments, '«now»');

/** Parts of the page that nobody compares. */
export const leftOut: { part: string; because: string }[] = [
  {
    part: 'vtx-navbar-group',
    because: 'the menu opens the group of the page where it arrives, and leaves it open on the next ones',
  },
];

const expected: { line: RegExp; because: string }[] = [];

export const isExpected = (line: string): boolean => expected.some((entry) => entry.line.test(line));
