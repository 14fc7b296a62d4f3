/**
 * How far a form's save has come. It waits for what belongs to the user's choices, asks what others have stored, and is then
 * under way. Whoever leaves while it waits has saved nothing; from then on it goes on without its page.
 */
export type SaveCourse =
  | { readonly step: 'at rest' | 'waiting' | 'asking' | 'under way' }
  /** Where it is final, another save would make the new object a second time. */
  | { readonly step: 'saved'; readonly time: number; readonly isFinal: boolean }
  /** Without an answer it can have been done all the same: the user may look. */
  | { readonly step: 'refused' | 'unanswered' | 'looking'; readonly reason: string };

export const isBusy = ({ step }: SaveCourse): boolean => ['waiting', 'asking', 'under way', 'looking'].includes(step);

/** Nobody knows whether the server has what the form holds. */
export const isUnsure = ({ step }: SaveCourse): boolean =>
  ['asking', 'under way', 'unanswered', 'looking'].includes(step);

/** Takes the next step, unless the form begins anew, or a step ends without bringing another. */
export function courseAfter(course: SaveCourse, next: SaveCourse | 'begins' | 'ends'): SaveCourse {
  if (typeof next === 'object') return next;
  if (next === 'ends') {
    if (course.step === 'looking') return { ...course, step: 'unanswered' };
    return isBusy(course) ? { step: 'at rest' } : course;
  }
  if (isBusy(course)) return course;
  // The second press of a double click would save the next, empty record
  return course.step === 'saved' ? { ...course, isFinal: false } : { step: 'at rest' };
}
