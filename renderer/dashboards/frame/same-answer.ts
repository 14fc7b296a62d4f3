import { isEqual } from '../../shared/forms/merge/merged';

/**
 * An answer that says the same as the one that is shown is that one: each minute all cards of a tab ask again, and no
 * chart, calendar or row begins anew for nothing.
 */
export const shownOrNew = <Answer>(shown: Answer | undefined, answer: Answer): Answer =>
  shown !== undefined && isEqual(shown, answer) ? shown : answer;
