import { CumulatedStatuspagegroupStatus as Status, type StatuspagegroupProblem } from '../statuspagegroups.records';

export interface ProblemFilter {
  /** Performance issues, major outages, unknown states. */
  state_1: boolean;
  state_2: boolean;
  state_3: boolean;
  collection: string;
  category: string;
  statuspage_name: string;
}

export const noFilter: ProblemFilter = {
  state_1: true,
  state_2: true,
  state_3: true,
  collection: '',
  category: '',
  statuspage_name: '',
};

const has = (name: string, text: string): boolean => name.toLowerCase().includes(text.toLowerCase());

/** Without any state ticked, every state passes. */
export function filteredProblems(
  problems: readonly StatuspagegroupProblem[],
  { state_1, state_2, state_3, collection, category, statuspage_name }: ProblemFilter,
): StatuspagegroupProblem[] {
  const states = [
    ...(state_1 ? [Status.PERFORMANCE_ISSUES] : []),
    ...(state_2 ? [Status.MAJOR_OUTAGE] : []),
    ...(state_3 ? [Status.UNKNOWN] : []),
  ];
  return problems.filter(
    (problem) =>
      (states.length === 0 || states.includes(Number(problem.cumulatedState))) &&
      has(problem.statuspage.statuspage.name, statuspage_name) &&
      has(problem.collection.name, collection) &&
      has(problem.category.name, category),
  );
}
